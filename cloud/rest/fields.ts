import { Refusal } from '../http';

/** A wrong one of these, once stored, would spoil totals and lists for everybody who reads them. */
const AMOUNTS = ['price', 'customPrice', 'cost', 'amount', 'cardAmount', 'cashAmount', 'refundAmount', 'surcharge'];
const NUMBERS = new Set([...AMOUNTS, 'quantity', 'rate', 'fixed']);
const NAMES = new Set(['name', 'fullName', 'firstName', 'lastName', 'email']);
const MOST = 1_000_000_000;

const isNumber = (value: unknown) =>
  ['number', 'string'].includes(typeof value) && Number(value) >= 0 && Number(value) < MOST;

/** Looks through all that was sent but the records of terminals, which are kept as they come. */
export function checkFields(sent: object): void {
  for (const [field, value] of Object.entries(sent)) {
    if (value === null || value === undefined || field === 'payload') continue;
    const isWrong = (NUMBERS.has(field) && !isNumber(value)) || (NAMES.has(field) && typeof value !== 'string');
    if (isWrong) throw new Refusal(400, 'request/invalid_field', `This cannot be the ${field}`);
    if (typeof value === 'object') checkFields(value);
  }
}
