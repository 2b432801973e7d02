/*
 * Decides which terminals a business may add, change and remove. The table of reader types carries
 * the decision: types in it are bought and managed by the business, while others belong to the
 * processor and can only be renamed. The resource at the end hooks these rules into writing and
 * removal, and a removed terminal leaves a small record behind for its old batches.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import { BatchMode, BatchType, ProcessorTerminal, TerminalType } from '@/models/payments/ProcessorTerminal';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import { inLanguageOf } from '../../rest/language';
import type { Row } from '../../rest/records';
import type { Resource } from '../../rest/resources';
import { openBatchOf } from '../orders/batches';

type Fields = Record<string, any>;

const { AZUL_STANDALONE, MAGTEK_DYNAFLEX, MAGTEK_DYNAPROX, MASTERCARD_TAP_TO_PAY } = TerminalType;

/** Readers that somebody buys and puts beside a device, and who settles what they take. All others come from the processor. */
const READERS: Partial<Record<string, BatchMode>> = {
  [AZUL_STANDALONE]: BatchMode.NONE,
  [MAGTEK_DYNAFLEX]: BatchMode.EMULATED,
  [MAGTEK_DYNAPROX]: BatchMode.EMULATED,
  [MASTERCARD_TAP_TO_PAY]: BatchMode.EMULATED,
};
/**
 * These cannot be saved without a serial number. The other readers may lack one, which is stored
 * as null.
 */
const NUMBERED: string[] = [MAGTEK_DYNAFLEX, MAGTEK_DYNAPROX];
const FORMER = 'former-terminals';

/** Also one that is gone, for what it has taken. */
export const terminalOf = ({ records }: Pick<Call, 'records'>, id: number) =>
  records.get('terminals', id) ?? records.get(FORMER, id);

const texts = textsOf(terminalSettings);
const refuse = (call: Call, reference: string, text: keyof typeof terminalSettings) =>
  new Refusal(
    409,
    `terminal/${reference}`,
    inLanguageOf(call, () => texts[text]),
  );

function prepare(call: Call, row: Fields): Fields {
  const { records, owner } = call;
  const known = row.id ? records.get('terminals', row.id) : null;
  // What the processor has set up only gets another name.
  if (known && !(known.type in READERS)) return { ...known, name: row.name };
  // The type is fixed once a reader exists; the one in the request counts only for a new reader.
  const type = known?.type ?? row.type;
  if (!(type in READERS)) throw new Refusal(400, 'terminal/type', 'The card processor sets up such terminals');
  // ' C9 ' becomes 'C9', and blanks alone become null, so neither gets past the checks below.
  const serialNumber = String(row.serialNumber ?? '').trim() || null;
  if (!row.merchantId) throw new Refusal(409, 'terminal/merchant', 'This takes an account at a card processor');
  if (!serialNumber && NUMBERED.includes(type))
    throw new Refusal(400, 'terminal/serial_missing', 'Its serial number is needed');
  // A reader that is saved again finds its own serial number, so only a match with another id is
  // refused.
  if (serialNumber && records.list('terminals', owner, { serialNumber }).some(({ id }) => id !== row.id))
    throw refuse(call, 'known', 'terminals_known');
  // batchMode follows from the type at each save and overrides whatever the row carries.
  return { ...row, type, serialNumber, batchMode: READERS[type] };
}

function requireRemovable(call: Call, { id, type }: Row) {
  if (!(type in READERS)) throw new Refusal(409, 'terminal/processor', 'The card processor takes such terminals away');
  if (openBatchOf(call.records, call.owner, id)) throw refuse(call, 'open_batch', 'terminals_open_batch');
}

/** Its batches go on saying its name, and nothing else asks for it any more. */
function keepName({ records, owner }: Call, { id, name, merchantId }: Row) {
  // While the terminal still exists, this was a change and not a removal, so there is nothing to
  // keep.
  if (records.get('terminals', id)) return;
  // Stored under the same id, so that the terminalId of an old batch still leads to it through
  // terminalOf.
  records.place(FORMER, owner, id, { name, merchantId });
  for (const one of records.list('payment-collectors', owner, { terminalId: id }))
    records.update(one, { terminalId: null });
}

export const terminals: Resource = {
  model: ProcessorTerminal,
  list: 'terminals',
  copied: 'terminal',
  fields: 'name type serialNumber merchantId',
  refs: { merchantId: 'merchants' },
  defaults: { batchType: BatchType.MANUAL, processingStrategy: 'default' },
  prepare,
  requireRemovable,
  changed: keepName,
};
