/*
 * Serves card terminals and the batches that gather their payments until closing. Batches are
 * shown together with their terminal, even one that has been removed. Closing a batch settles its
 * payments and may start the order numbers again, while the cash discount report works out from
 * the same payments what reaches the bank. Devices are bound to terminals here too, and some
 * requests that need a real processor are refused with 501. The rules for adding and removing
 * terminals come from the readers module.
 */
import { randomUUID } from 'node:crypto';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { Printer } from '@/models/devices/Printer';
import { BatchTransaction } from '@/models/payments/BatchTransaction';
import { ProcessorMerchant } from '@/models/payments/ProcessorMerchant';
import { TerminalType } from '@/models/payments/ProcessorTerminal';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { Refusal } from '../http';
import { type Call, missing, recordOf } from '../rest/call';
import type { Family } from '../rest/family';
import { announce } from '../rest/feed';
import type { OwnerPath, Records, Row } from '../rest/records';
import { listOf, type Resource } from '../rest/resources';
import { type Admission, type Answer, atWork, byManager, byStaff, inLauncher } from '../rest/who';
import { openBatchOf } from './orders/batches';
import { refundableOf } from './orders/owedRefunds';
import { isPurchase, tipOnTop } from './orders/refresh';
import { transactionView } from './orders/view';
import { terminalOf, terminals as terminalRecords } from './terminals/readers';

type Fields = Record<string, any>;

const batchView = (call: Call, batch: Row): Row => ({
  ...batch,
  processorTerminal: terminalOf(call, batch.terminalId),
});

/**
 * Used both by the list rules and by the resource below, so that they filter, sort and page alike.
 */
const batches: Resource = {
  model: BatchTransaction,
  list: 'batches',
  readOnly: true,
  filters: ['id', 'openedAt', 'closedAt', 'status', 'terminalId', 'merchantId'],
  order: ['openedAt', 'closedAt'],
  page: 100,
  compose: call => batch => batchView(call, batch),
};

const listBatches: Answer = call => listOf(call, 'batches', batches);

/**
 * A terminalId in the query has to agree with the batch. For a batch of terminal 3, terminalId=4
 * is answered as if there were no such batch; without the parameter the batch id is enough.
 */
const batchOf = (call: Call): Row => {
  const batch = recordOf(call, 'batches', call.params.batchId);
  const terminalId = call.query.get('terminalId');
  if (terminalId && Number(terminalId) !== batch.terminalId) throw missing();
  return batch;
};

/** From now on its payments are refunded, not voided. Closing it again changes nothing. */
function closeBatch(call: Call) {
  const { records } = call;
  const batch = batchOf(call);
  // Returns before anything is written, so closedAt keeps its first value and a repeated request
  // cannot restart the order numbers.
  if (batch.status === 'closed') return { batch: batchView(call, batch) };
  // The payments are settled while the batch is still open, so closing can be repeated if it stops
  // halfway.
  for (const payment of records.list('transactions', records.ownerOf(batch.id), { batchId: batch.id }))
    records.update(payment, { settled: true });
  const now = new Date().toISOString();
  const closed = records.update(batch, { status: 'closed', closedAt: now, updatedAt: now });
  // Has to follow the update, because it looks for open batches and this one must not be among
  // them any more.
  beginNumbersAgain(records, records.ownerOf(batch.id)!);
  return { batch: batchView(call, closed) };
}

/** Where order numbers go with the batches: once none is open any more, so that no number comes twice in one of them. */
function beginNumbersAgain(records: Records, owner: OwnerPath) {
  // Does nothing without options or unless orderSequenceSyncBatch is exactly true. With batches
  // open at two terminals, closing the first leaves the numbers running, and closing the second
  // sets them to 1.
  const [options] = records.list('entity-options', owner);
  const isOver = options?.orderSequenceSyncBatch === true && !records.list('batches', owner, { status: 'open' }).length;
  for (const numbers of isOver ? records.list('order-sequence', owner) : []) records.update(numbers, { sequence: 1 });
}

/** What its customers have paid more than in cash. The processor keeps it, and the rest comes to the bank. */
function cardPrices(call: Call) {
  const { records, query } = call;
  const batch = recordOf(call, 'batches', query.get('batchId'));
  const payments = records.list('transactions', records.ownerOf(batch.id), { batchId: batch.id }).filter(isPurchase);
  // The share is how much of the card price lies above the cash price. For totals of 10.40 by card
  // and 10.00 in cash it is 1 - 10.00 / 10.40, about 0.0385, so 10.40 left after refundableOf and
  // tipOnTop adds 0.40. An order without a card price above zero adds nothing.
  const fee = sumOf(payments, payment => {
    const { card, cash } = records.get('orders', payment.orderId)?.priced ?? {};
    const share = card?.total > 0 ? 1 - cash.total / card.total : 0;
    return (refundableOf(payment) - tipOnTop(payment)) * share;
  });
  // Rounded once, after summing, so that the cents of single payments do not drift. A sum below
  // zero counts as 0. With a net amount of 100 and a discount of 3.85, the deposit is 96.15.
  const cashDiscount = round(Math.max(0, fee));
  return { cashDiscount, deposit: round(toAmount(batch.netAmount) - cashDiscount) };
}

function currentBatch(call: Call) {
  const terminal = recordOf(call, 'terminals', call.query.get('terminalId'));
  const batch = openBatchOf(call.records, call.records.ownerOf(terminal.id)!, terminal.id);
  // Without an open batch, the empty result is passed on instead of an error.
  return { batch: batch && batchView(call, batch) };
}

/** A phone or tablet is bound to one terminal. The cable of another one names only its own kind, and so do its likes. */
function bindTerminal(call: Call): Row {
  const { records, params } = call;
  // A request without a reference unbinds the terminal; no other terminal is touched then.
  const reference = call.body.reference ?? null;
  const terminal = recordOf(call, 'terminals', params.terminalId);
  const isCable = /^USB:/i.test(reference ?? '');
  const others = reference && !isCable ? records.list('terminals', records.ownerOf(terminal.id), { reference }) : [];
  // If a tablet bound to terminal 3 is now bound to terminal 5, terminal 3 loses the reference
  // before terminal 5 gets it. The terminal itself is skipped, so binding it again is harmless.
  for (const other of others) if (other.id !== terminal.id) records.update(other, { reference: null });
  const bound = records.update(terminal, { reference });
  announce(call, 'terminal', 'updated', bound);
  return bound;
}

function findByReferences(call: Call) {
  const { records, params, body } = call;
  const terminal = recordOf(call, 'terminals', params.terminalId);
  // References are compared as text, so the number 123 matches '123'. An empty or absent list
  // finds nothing.
  const wanted: string[] = (body.providerReferences ?? []).map(String);
  // The terminal and the reference must match within the same tender. One such tender is enough to
  // return the whole transaction.
  const isWanted = ({ processorTerminalTransaction: answer }: Fields) =>
    answer?.terminalId === terminal.id && wanted.includes(String(answer.providerReference));
  const rows = records.list('transactions', records.ownerOf(terminal.id)).filter(row => row.tenders.some(isWanted));
  return { transactions: rows.map(transactionView) };
}

/** With it, the processor lets a phone take cards for this terminal. Only phones of practice accounts have one here. */
function retrievePhoneToken(call: Call) {
  const { type, merchantId } = recordOf(call, 'terminals', call.params.terminalId);
  const isPractice = call.records.get('merchants', merchantId)?.isPractice === true;
  if (type !== TerminalType.MASTERCARD_TAP_TO_PAY || !isPractice)
    throw new Refusal(501, 'processor/not_connected', 'No processor for phones is connected here');
  return { token: randomUUID() };
}

/** Only the processor could take the application. */
const signUp: Answer = () => {
  throw new Refusal(501, 'processor/not_connected', 'This processor is not connected here');
};

/**
 * Keeps the batches and the cash discount report under the same permission.
 */
const inBatches = <Declared extends Admission>(declared: Declared) =>
  inLauncher([BusinessRolePermissionsEnum.LAUNCHER_BATCHES], declared);

/** Card terminals and what they have taken since their last closing. */
export const terminals: Family = {
  rules: {
    'GET TERMINALS_BUSINESS_BATCHES_ALL': byStaff(listBatches),
    'GET TERMINALS_BUSINESS_BATCHES': byStaff(listBatches),
    'GET TERMINALS_BUSINESS_BATCH_GET': byStaff(call => ({ batch: batchView(call, batchOf(call)) })),
    'GET TERMINALS_BUSINESS_BATCH_CURRENT': atWork(byStaff(currentBatch)),
    'GET REPORT_BUSINESS_CASH_DISCOUNT_BREAKDOWN_BATCH': inBatches(byStaff(cardPrices)),
    'POST TERMINALS_BUSINESS_BATCH_CLOSE': atWork(byStaff(closeBatch)),
    'POST MERCHANTS_BUSINESS_GODADDY': byManager(signUp),
    'PUT TERMINALS_BUSINESS_UPDATE_REFERENCE': byStaff(bindTerminal),
    'GET TERMINALS_BUSINESS_MASTERCARD_TOKEN': atWork(byStaff(retrievePhoneToken)),
    'POST TERMINALS_BUSINESS_TRANSACTIONS': byStaff(findByReferences),
  },
  resources: {
    batches: inBatches(byStaff(batches)),
    // Merchants come from a card processor, and so do most of their terminals.
    merchants: byStaff({
      model: ProcessorMerchant,
      list: 'merchants',
      readOnly: true,
      compose: ({ records, owner }) => {
        // Read in the outer function, so that the inner one only filters this list for a merchant
        // instead of querying again.
        const all = records.list('terminals', owner);
        return merchant => ({
          ...merchant,
          processorTerminals: all.filter(({ merchantId }) => merchantId === merchant.id),
        });
      },
    }),
    terminals: byManager(BusinessRolePermissionsEnum.ALLOW_DEVICE_MANAGEMENT, terminalRecords),
    printers: byManager(BusinessRolePermissionsEnum.ALLOW_DEVICE_MANAGEMENT, { model: Printer, list: 'printers' }),
  },
};
