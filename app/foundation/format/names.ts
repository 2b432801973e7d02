/** Names, labels and the normal forms in which texts are searched, printed and put into links. */

type Text = string | null | undefined;

const initial = (word: string) => [...word][0] ?? '';

export const getInitialsFromName = (name: Text, lastName?: Text, count?: number) => {
  if (!name) return '';
  if (lastName) return (initial(name) + initial(lastName)).toUpperCase();
  // Of "Tea & Chocolate (iced)" nobody expects the marks.
  const words = name.split(' ').flatMap(word => /[\p{L}\p{N}\p{Extended_Pictographic}].*/u.exec(word) ?? []);
  return words
    .slice(0, count || 2)
    .map(initial)
    .join('');
};

/** What strangers may read of somebody: "Ana G", and nothing of a customer who is called by her number or address. */
export const discreetName = (name: Text) => {
  const [first = '', ...others] = (name ?? '').trim().split(/\s+/);
  if (/[@\d]/.test(first)) return '';
  return others.length ? `${first} ${initial(others.at(-1)!)}` : first;
};

/** Enough for its owner to know it again: "z•••@example.com". */
export const discreetEmail = (email: string) => email.replace(/^(.).*(?=@)/, '$1•••');

/** The same colour for the same text on every device, whatever its letter case. */
export const stringToHslColorExtended = (text: Text, saturation = 60) => {
  const lower = (text ?? '').toLowerCase();
  let hash = 2166136261;
  for (let index = 0; index < lower.length; index++) hash = Math.imul(hash ^ lower.charCodeAt(index), 16777619);
  const hue = (Math.abs(hash) * 137.508) % 360;
  const lightness = hue > 40 && hue < 80 ? 35 : hue > 80 && hue < 160 ? 38 : 42;
  return `hsl(${hue}, ${saturation}%, ${lightness}%)`;
};

/** Only the first letter changes: "COVID test" and "iPhone case" keep the rest. */
export const capitalize = (text: Text) => {
  const first = initial(text ?? '');
  return first.toUpperCase() + (text ?? '').slice(first.length);
};
export const formatNameCapitalization = (text: Text) => (text ?? '').split(' ').map(capitalize).join(' ');

// Numbers shown as labels --------------------------------------------------------------------------------------------

/** Gift, loyalty and member cards, in groups of four as on the plastic. */
export const formatPlatformCardNumber = (number: Text) =>
  (number ?? '').replace(/[\s-]/g, '').replace(/(.{4})(?=.)/g, '$1 ');

export const generateSymbolMask = (last4: Text) => `•••• ${last4 ?? ''}`.trim();

interface TaskLabel {
  orderSequence?: string | null;
  orderId?: number | string | null;
  orderReference?: string | null;
}
export const formatWorkstationTaskOrderLabel = (task: TaskLabel | null | undefined) => {
  const sequence = String(task?.orderSequence ?? '').trim();
  const id = task?.orderId == null ? '' : `#${task.orderId}`;
  return (sequence ? [sequence, id] : [id, String(task?.orderReference ?? '').trim()]).filter(Boolean).join(' ');
};

interface OrderLabel {
  sequence?: string | number | null;
  id?: number | string | null;
  orderId?: number | string | null;
}
export const formatOrderDisplayLabel = (order: OrderLabel | null | undefined) => {
  const id = order?.id ?? order?.orderId;
  return String(order?.sequence ?? '').trim() || (id == null ? '' : `#${id}`);
};

// Normal forms -------------------------------------------------------------------------------------------------------

/** The whole ASCII range, of which most names are made. */
const ascii = /^[\x00-\x7f]*$/;

/** Both sides of a "contains" test pass through it: "jose" finds "José". Runs over whole catalogs at each key. */
export const sanitizeTerm = (text: Text) => {
  const lower = (text ?? '').trim().toLowerCase();
  return ascii.test(lower) ? lower : lower.normalize('NFD').replace(/\p{M}/gu, '');
};
export const sanitizeSearchTerm = sanitizeTerm;

const printable: Record<string, string> = {
  '‘': "'",
  '’': "'",
  '“': '"',
  '”': '"',
  '«': '"',
  '»': '"',
  '–': '-',
  '—': '-',
  '−': '-',
  '•': '*',
  '·': '-',
  '⁄': '/',
  '×': 'x',
  ß: 'ss',
  æ: 'ae',
  Æ: 'AE',
  œ: 'oe',
  Œ: 'OE',
  ø: 'o',
  Ø: 'O',
  ł: 'l',
  Ł: 'L',
  '€': 'EUR',
  '£': 'GBP',
};

/**
 * ASCII for receipt printers and link paths: accents are folded, other signs replaced or left out. Control characters
 * go too, since a printer would obey them; line breaks and the spaces that align columns stay.
 */
export const sanitizeContent = (text: Text) =>
  (text ?? '').normalize('NFKD').replace(/[^\n\x20-\x7e]/g, sign => (sign === '\t' ? ' ' : (printable[sign] ?? '')));

export const withoutNumbers = (text: Text) => (text ?? '').replace(/\d/g, '');

// Checks -------------------------------------------------------------------------------------------------------------

const emailLocal = /^[\w!#$%&'*+/=?^`{|}~-]+(\.[\w!#$%&'*+/=?^`{|}~-]+)*$/;
const emailDomain = /^([a-z\d]([a-z\d-]{0,61}[a-z\d])?\.)+[a-z]([a-z\d-]{0,61}[a-z\d])?$/i;

export const validateEmail = (text: Text) => {
  if (!text || text.length > 254) return false;
  const at = text.lastIndexOf('@');
  const local = text.slice(0, Math.max(at, 0));
  return local.length <= 64 && emailLocal.test(local) && emailDomain.test(text.slice(at + 1));
};

export const isValidUUID = (text: Text) =>
  /^[\da-f]{8}-[\da-f]{4}-[\da-f]{4}-[\da-f]{4}-[\da-f]{12}$/i.test(text ?? '');

export const isEmpty = (value: unknown) => {
  if (!value) return true;
  if (Array.isArray(value)) return value.length === 0;
  return Object.getPrototypeOf(value) === Object.prototype && Object.keys(value).length === 0;
};
