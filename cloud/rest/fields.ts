import type { Kind } from '@/models/Model';
import { Refusal } from '../http';
import { type FieldType, fieldsOf, type ModelFields } from './modelTypes';

type Fields = Record<string, any>;

/** A class of `app/models`, the name of an interface there, or types by field where neither knows them. */
export type Shape = Kind | string | Record<string, FieldType>;

const wrong = (name: string) => new Refusal(400, 'request/invalid_field', `This cannot be the ${name}`);

// Amounts ------------------------------------------------------------------------------------------------------------

/** A wrong one of these would spoil totals and lists for everybody who reads them. */
const AMOUNT = /^(quantity|rate|fixed|cost|surcharge|tendered)$|([pP]rice|[aA]mount)$/;
const MOST = 1_000_000_000;

const isAmount = (value: unknown) =>
  ['number', 'string'].includes(typeof value) && Number(value) >= 0 && Number(value) < MOST;

/** Looks through all that was sent but the records of terminals, which are kept as they come. */
export function checkAmounts(sent: object): void {
  for (const [name, value] of Object.entries(sent)) {
    if (value === null || value === undefined || name === 'payload') continue;
    if (AMOUNT.test(name) && !isAmount(value)) throw wrong(name);
    if (typeof value === 'object') checkAmounts(value);
  }
}

// Types --------------------------------------------------------------------------------------------------------------

const isScalar = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value);
const isRecord = (value: unknown) => !!value && typeof value === 'object' && !Array.isArray(value);
const SWITCHES: readonly unknown[] = [false, true, 'false', 'true', 0, 1, '0', '1'];

const readNumber = (value: unknown) => {
  const number = typeof value === 'string' || typeof value === 'number' ? Number(value) : Number.NaN;
  return value === '' ? null : Number.isFinite(number) ? number : undefined;
};
const readText = (value: unknown) => (isScalar(value) ? String(value) : undefined);
const readList = (value: unknown, read: (one: unknown) => unknown) => {
  const list = Array.isArray(value) ? value.map(read) : [undefined];
  return list.includes(undefined) ? undefined : list;
};

/** The value as its type, or nothing where it cannot be one. Forms send everything as text. */
const READERS: Record<FieldType, (value: any) => unknown> = {
  number: readNumber,
  text: readText,
  switch: value => (SWITCHES.includes(value) ? SWITCHES.indexOf(value) % 2 === 1 : undefined),
  date: value => (value === '' ? null : Number.isNaN(+new Date(value)) ? undefined : value),
  scalar: value => (isScalar(value) ? value : undefined),
  numbers: value => readList(value, readNumber),
  texts: value => readList(value, readText),
  record: value => (isRecord(value) ? value : undefined),
  // Some are named by a number or a word.
  records: value => readList(value, one => (isRecord(one) || isScalar(one) ? one : undefined)),
  data: value => value,
};

const fieldsIn = (shape: Shape): ModelFields =>
  typeof shape === 'object' ? new Map(Object.entries(shape).map(([name, type]) => [name, { type }])) : fieldsOf(shape);

function readFields(fields: ModelFields, sent: Fields): Fields {
  const read: Fields = {};
  const take = (name: string, type: FieldType, parts?: ModelFields) => {
    if (sent[name] === undefined) return;
    const value = sent[name] === null ? null : READERS[type](sent[name]);
    if (value === undefined) throw wrong(name);
    const part = (one: unknown) => (parts && isRecord(one) ? readFields(parts, one as Fields) : one);
    read[name] = Array.isArray(value) ? value.map(part) : part(value);
  };
  for (const [name, { type, parts }] of fields) {
    take(name, type, parts);
    // A record that it holds may be named by its number.
    if (parts) take(`${name}Id`, 'number');
  }
  return read;
}

/** What was sent of a record: the fields that it has, each with its type. All others are dropped. */
export const readAs = (shape: Shape, sent: Fields): Fields => readFields(fieldsIn(shape), sent);

/** Refuses to keep what the screens that read such a record could not show. */
export function requireTypes(shape: Shape | ModelFields, kept: Fields): void {
  for (const [name, { type, parts }] of shape instanceof Map ? shape : fieldsIn(shape)) {
    const value = kept[name];
    if (value === null || value === undefined) continue;
    const isOther = type === 'text' && typeof value !== 'string';
    if (isOther || READERS[type](value) === undefined) throw wrong(name);
    if (parts) for (const one of [value].flat()) if (isRecord(one)) requireTypes(parts, one);
  }
}
