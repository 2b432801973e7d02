/** Without accents, in small letters. */
const wordsOf = (text: unknown) =>
  String(text ?? '')
    .normalize('NFD')
    .replace(/\p{Diacritic}/gu, '')
    .toLowerCase()
    .split(/\s+/)
    .filter(Boolean);

/** Finds names as people type them: each word from its beginning, in any order. Without words everything is meant. */
export function finder(term: unknown) {
  const words = wordsOf(term);
  return {
    letters: words.join('').length,
    isMeant(...names: unknown[]) {
      const text = ` ${names.flatMap(wordsOf).join(' ')}`;
      return words.every(word => text.includes(` ${word}`));
    },
    /** Whether each word of the name was typed, or begun. */
    isNamed: (name: unknown) =>
      words.length > 0 && wordsOf(name).every(one => words.some(word => one.startsWith(word))),
  };
}
