/** What a spreadsheet reads. */
export type Cell = string | number | null | undefined;

const write = (value: Cell) => {
  const text = String(value ?? '');
  // A spreadsheet would run what begins like a formula. Where amounts have a comma, it takes a semicolon for the next cell.
  const safe = Number.isNaN(Number(text)) ? text.replace(/(^|[;\r\n])(?=[=+\-@\t\r])/g, "$1'") : text;
  return /[",\r\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe;
};

/** A file for spreadsheets. */
export const writeTable = (lines: readonly Cell[][]) =>
  Buffer.from(`\ufeff${lines.map(line => line.map(write).join(',')).join('\r\n')}\r\n`);
