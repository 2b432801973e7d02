import { error } from '@/foundation/logs/errors';

// The fields of an Azul terminal's reply. The maker publishes no table of them: where EMV has a tag, it is taken here, and
// the last block (DF…) is this application's own reading, to be compared with a real terminal.

/** `Card` holds a whole number or track: nothing but its last digits leaves this file. */
type FieldType = 'Hex' | 'Text' | 'Card';

const TAGS: Record<string, readonly [name: string, type?: FieldType]> = {
  '4f': ['Aid'],
  '50': ['RangeName', 'Text'],
  '57': ['MaskedPan', 'Card'],
  '5a': ['MaskedPan', 'Card'],
  '5f2a': ['Currency'],
  '89': ['HostAuthorizationCode', 'Text'],
  '8a': ['HostResponse', 'Text'],
  '95': ['Tvr'],
  '9a': ['Date'],
  '9b': ['Tsi'],
  '9f02': ['Amount'],
  '9f16': ['MerchantId', 'Text'],
  '9f1c': ['TerminalId', 'Text'],
  '9f21': ['Time'],
  '9f34': ['Cvm'],
  '9f39': ['EntryMode'],
  // Read over, and kept by nobody.
  '5f20': ['CardHolderName', 'Text'],
  '9f26': ['TransactionEmvCryptogram'],
  dfff21: ['DCCOriginalAmount'],
  dfff22: ['DCCIndicator', 'Text'],
  dfff23: ['TransactionReference', 'Text'],
  dfff24: ['BatchNumber', 'Text'],
  dfff25: ['TerminalResponse', 'Text'],
};

/** The decoded reply: each field's name with its value. */
export type AzulFields = Record<string, string>;

export const getTagInfo = (tag: string): [name: string, type: string] => {
  const [name = '', type = name && 'Hex'] = TAGS[tag] ?? [];
  return [name, type];
};

/** One character for each byte. */
export function convertHexToASCII(hex: string): string {
  if (hex.length % 2 || /[^0-9a-f]/i.test(hex)) {
    error('AzulManager/convertHexToASCII', new Error('These are no bytes'));
    return '';
  }
  return String.fromCharCode(...(hex.match(/../g) ?? []).map(pair => Number.parseInt(pair, 16)));
}

const lastDigits = (hex: string) => `************${hex.split('d')[0].replace(/f+$/, '').slice(-4)}`;

const read = (type: string, hex: string) => {
  if (type === 'Card') return lastDigits(hex);
  return type === 'Hex' ? hex : convertHexToASCII(hex);
};

/** Reads field after field. One that is not in the table hides all that follow it. */
export function serializeHexResponse(bytes: readonly string[]): AzulFields {
  const fields: AzulFields = {};
  let at = 0;
  const take = (count: number) => {
    const text = bytes.slice(at, at + count).join('');
    at += count;
    return text.toLowerCase();
  };
  while (at < bytes.length) {
    let tag = '';
    while (at < bytes.length && !getTagInfo(tag)[0]) tag += take(1);
    const [name, type] = getTagInfo(tag);
    const first = take(1);
    const length = Number.parseInt(first === '82' ? take(2) : first === '81' ? take(1) : first, 16);
    if (!name || !(at + length <= bytes.length)) break;
    const value = read(type, take(length));
    if (length) fields[name] = value;
  }
  // Where the customer pays in her own currency, the terminal's amount is in that one.
  if (fields.DCCIndicator === '1') {
    const { Amount = '', DCCOriginalAmount = '' } = fields;
    Object.assign(fields, { Amount: DCCOriginalAmount, DCCOriginalAmount: Amount });
  }
  return fields;
}
