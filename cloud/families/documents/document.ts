import { taxesOfLines } from '@/models/documents/BusinessDocument';
import type { Kind } from '@/models/Model';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import { readAs } from '../../rest/fields';
import { ownerFields, type Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { currencyOf } from '../orders/save';
import { keepProducts, readDiscounts, readLines } from './lines';
import { takeNumber } from './numbers';
import { type DocumentTotals, totalDocument } from './totals';

type Fields = Record<string, any>;

/**
 * What tells one kind of document from the others. All begin as drafts, take their number when they are issued, and cost
 * what the cloud works out.
 */
export interface DocumentKind {
  /** Where they are kept. */
  collection: string;
  model: Kind;
  /** Where their numbers are counted. */
  numbers: string;
  /** The field of their status. */
  status: string;
  /** What people decide about them besides lines, discounts and status, in one text. */
  fields: string;
  /** What the totals are called, where that is not `discount`. */
  amounts?(totals: DocumentTotals): Fields;
  /** What becomes of its lines. Unless it says so, those that ask for it become products of the catalog at once. */
  lines?(call: Call, lines: Fields[], before: Row | null): Fields[];
  /** Refuses a change of one that is known. */
  requireEditable(call: Call, row: Row): void;
  /** Checks or completes what is about to be stored. */
  prepare?(call: Call, fields: Fields, before: Row | null): Fields;
  /** It is on its way to whoever it is for. From then on it counts. */
  issued?(call: Call, row: Row): Row;
  /** It says something else now, though it counts already. */
  corrected?(call: Call, row: Row): Row;
  /** Refuses to call one off. */
  requireCancelable(call: Call, row: Row): void;
  canceled?(call: Call, row: Row): Row;
  /** As screens read it. */
  view(call: Call): (row: Row) => Row;
}

export const DRAFT = 'draft';
export const OPEN = 'open';
export const CANCELED = 'canceled';

const refuse = (reason: string, message: string) => new Refusal(409, `document/${reason}`, message);

const amountsOf = ({ amounts }: DocumentKind, totals: DocumentTotals): Fields => {
  const { items, ...sums } = totals;
  return amounts?.(totals) ?? sums;
};

/** What was sent of a document, with all that follows from it. */
function readDocument(call: Call, kind: DocumentKind, before: Row | null): Fields {
  const { records, owner, body } = call;
  const sent = readAs(kind.model, body);
  const lines = readLines(sent.items, before?.items);
  if (!lines.length) throw refuse('empty', 'The document has no lines');
  const currency = sent.currency ?? before?.currency ?? currencyOf(records, owner);
  const discounts = readDiscounts(records, owner, body.discounts);
  const kept = kind.lines?.(call, lines, before) ?? keepProducts(call, lines, currency);
  const totals = totalDocument(records, owner, kept, discounts);
  const decided = kind.fields.split(/\s+/).filter(name => name in sent);
  return {
    ...Object.fromEntries(decided.map(name => [name, sent[name]])),
    currency,
    discounts,
    items: totals.items,
    ...amountsOf(kind, totals),
    updatedAt: new Date().toISOString(),
  };
}

/** The one way in which a document begins to count; it keeps its number for good. */
export function issue(call: Call, kind: DocumentKind, row: Row): Row {
  const { records } = call;
  if (row[kind.status] === OPEN) return row;
  if (row[kind.status] !== DRAFT) throw refuse('status', 'Only a draft can be issued');
  const sequence = row.sequence ?? takeNumber(records, records.ownerOf(row.id)!, kind.numbers);
  const numbered = records.update(row, { [kind.status]: OPEN, sequence, issuedAt: new Date().toISOString() });
  return kind.issued?.(call, numbered) ?? numbered;
}

/** A new document of this account, for rules that make one of something else, too. */
export function insertDocument(call: Call, kind: DocumentKind, fields: Fields, isIssued: boolean): Row {
  const { records, owner, caller } = call;
  const data = kind.prepare?.(call, fields, null) ?? fields;
  const made = { ...ownerFields(owner), creatorUserId: caller.user.id, createdAt: new Date().toISOString() };
  const row = records.insert(kind.collection, owner, { ...data, ...made, [kind.status]: DRAFT, sequence: null });
  return isIssued ? issue(call, kind, row) : row;
}

export const createDocument =
  (kind: DocumentKind): Answer =>
  call => {
    const row = insertDocument(call, kind, readDocument(call, kind, null), call.body[kind.status] === OPEN);
    return kind.view(call)(row);
  };

const namedBy = (call: Call, { collection }: DocumentKind): Row => {
  const id = Object.entries(call.params).find(([name]) => !/^(user|business)Id$/.test(name))![1];
  return ownRecord(call, collection, id);
};

/** With all that belongs to it. */
export const retrieveDocument =
  (kind: DocumentKind): Answer =>
  call =>
    kind.view(call)(namedBy(call, kind));

/** One that was issued stays so, whatever the screen asks for that still shows the draft. */
export const updateDocument =
  (kind: DocumentKind): Answer =>
  call => {
    const before = namedBy(call, kind);
    kind.requireEditable(call, before);
    const read = readDocument(call, kind, before);
    const row = call.records.update(before, kind.prepare?.(call, read, before) ?? read);
    if (row[kind.status] !== DRAFT) return kind.view(call)(kind.corrected?.(call, row) ?? row);
    return kind.view(call)(call.body[kind.status] === OPEN ? issue(call, kind, row) : row);
  };

/** Issues a document, or calls it off. */
export const changeStatus =
  (kind: DocumentKind): Answer =>
  call => {
    const row = namedBy(call, kind);
    const wanted = call.body[kind.status];
    const view = kind.view(call);
    if (wanted === row[kind.status]) return view(row);
    if (wanted === OPEN) return view(issue(call, kind, row));
    if (wanted !== CANCELED) throw refuse('status', 'This status follows from something else');
    kind.requireCancelable(call, row);
    const gone = call.records.update(row, { [kind.status]: CANCELED, updatedAt: new Date().toISOString() });
    return view(kind.canceled?.(call, gone) ?? gone);
  };

/** What it would come to, saved or not. */
export const previewDocument =
  (kind: DocumentKind): Answer =>
  ({ records, owner, body }) => {
    const { items, currency = null } = readAs(kind.model, body);
    const totals = totalDocument(records, owner, readLines(items), readDiscounts(records, owner, body.discounts));
    return {
      ...amountsOf(kind, totals),
      taxDetails: taxesOfLines(totals.items),
      currency: currency ?? currencyOf(records, owner),
      itemCount: totals.items.length,
    };
  };
