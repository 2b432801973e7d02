const kinds = [/\p{Ll}/u, /\p{Lu}/u, /\p{N}/u, /[^\p{L}\p{N}]/u];
const lengths = [8, 12, 16];
const FEW_CHARACTERS = 5;

/** From 0 for nothing to 5. Length counts as much as variety, so a long sentence is as good as a riddle of signs. */
export function passwordStrength(password: string) {
  if (!password) return 0;
  const long = lengths.filter(length => password.length >= length).length;
  const varied = kinds.filter(kind => kind.test(password)).length - 1;
  const monotonous = new Set(password).size < FEW_CHARACTERS;
  return monotonous || !long ? 1 : Math.min(5, long + Math.max(0, varied));
}

export const GOOD_PASSWORD = 3;
