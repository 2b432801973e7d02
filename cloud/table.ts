/** What a spreadsheet reads. */
export type Cell = string | number | null | undefined;

const write = (value: Cell) => {
  const text = String(value ?? '');
  // A spreadsheet would run what begins like a formula.
  const safe = /^[=+\-@\t\r]/.test(text) && Number.isNaN(Number(text)) ? `'${text}` : text;
  return /[",\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe;
};

/** A file for spreadsheets. */
export const writeTable = (lines: readonly Cell[][]) =>
  Buffer.from(`\ufeff${lines.map(line => line.map(write).join(',')).join('\r\n')}\r\n`);
