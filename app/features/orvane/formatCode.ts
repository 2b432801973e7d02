/** The code of an organization in two groups, as people read it out: "K7QM 2XPD". */
export const formatCode = (code: string | null) =>
  (code ?? '')
    .toUpperCase()
    .replace(/[^A-Z\d]/g, '')
    .slice(0, 8)
    .replace(/^(.{4})(?=.)/, '$1 ');
