/** Stands in the hidden field at all times, so that the soft keyboard has something to delete. */
export const REST = ' ';

/** The keys that lead from one text to the next: soft keyboards, and codes filled in at once, name no single keys. */
export const keysBetween = (before: string, after: string) => {
  if (!after) return Array<string>(before.length).fill('Backspace');
  const [old, typed] = [before.replace(REST, ''), after.replace(REST, '')];
  let same = 0;
  while (same < old.length && old[same] === typed[same]) same++;
  return [...Array<string>(old.length - same).fill('Backspace'), ...typed.slice(same)];
};
