import { Refusal } from '../http';
import { type Call, missing, type Rules, recordOf } from '../rest/call';
import type { Row } from '../rest/records';
import type { Resource } from '../rest/resources';
import { openBatchOf } from './orders/batches';
import { isAsked, page, searchRecords } from './orders/search';
import { transactionView } from './orders/view';

type Fields = Record<string, any>;

const batchView = ({ records }: Call, batch: Row): Row => ({
  ...batch,
  processorTerminal: records.get('terminals', batch.terminalId),
});

function listBatches(call: Call) {
  const { records, owner, query } = call;
  const [start, end] = [query.get('startClosedAt'), query.get('endClosedAt')];
  const dateField = start || end ? 'closedAt' : 'openedAt';
  const rows = searchRecords(records, query, { collection: 'batches', owner, dateField, start, end }).filter(
    ({ id, status, terminalId, merchantId }) =>
      isAsked(query, 'id', [id]) &&
      isAsked(query, 'status', [status]) &&
      isAsked(query, 'terminalId', [terminalId]) &&
      isAsked(query, 'merchantId', [merchantId]),
  );
  return { batches: page(rows, query).map(batch => batchView(call, batch)) };
}

const batchOf = (call: Call): Row => {
  const batch = recordOf(call, 'batches', call.params.batchId);
  if (!isAsked(call.query, 'terminalId', [batch.terminalId])) throw missing();
  return batch;
};

/** From now on its payments are refunded, not voided. Closing it again changes nothing. */
function closeBatch(call: Call) {
  const { records } = call;
  const batch = batchOf(call);
  if (batch.status === 'closed') return { batch: batchView(call, batch) };
  for (const payment of records.list('transactions', records.ownerOf(batch.id), { batchId: batch.id }))
    records.update(payment, { settled: true });
  const now = new Date().toISOString();
  return { batch: batchView(call, records.update(batch, { status: 'closed', closedAt: now, updatedAt: now })) };
}

function currentBatch(call: Call) {
  const terminal = recordOf(call, 'terminals', call.query.get('terminalId'));
  const batch = openBatchOf(call.records, call.records.ownerOf(terminal.id)!, terminal.id);
  return { batch: batch && batchView(call, batch) };
}

/** A phone or tablet is bound to one terminal. */
function bindTerminal(call: Call): Row {
  const { records, params } = call;
  const reference = call.body.reference ?? null;
  const terminal = recordOf(call, 'terminals', params.terminalId);
  const others = reference ? records.list('terminals', records.ownerOf(terminal.id), { reference }) : [];
  for (const other of others) if (other.id !== terminal.id) records.update(other, { reference: null });
  return records.update(terminal, { reference });
}

function findByReferences(call: Call) {
  const { records, params, body } = call;
  const terminal = recordOf(call, 'terminals', params.terminalId);
  const wanted: string[] = (body.providerReferences ?? []).map(String);
  const isWanted = ({ processorTerminalTransaction: answer }: Fields) =>
    answer?.terminalId === terminal.id && wanted.includes(String(answer.providerReference));
  const rows = records.list('transactions', records.ownerOf(terminal.id)).filter(row => row.tenders.some(isWanted));
  return { transactions: rows.map(transactionView) };
}

export const terminalRules: Rules = {
  'GET TERMINALS_BUSINESS_BATCHES_ALL': listBatches,
  'GET TERMINALS_BUSINESS_BATCHES': listBatches,
  'GET TERMINALS_BUSINESS_BATCH_GET': call => ({ batch: batchView(call, batchOf(call)) }),
  'GET TERMINALS_BUSINESS_BATCH_CURRENT': currentBatch,
  'POST TERMINALS_BUSINESS_BATCH_CLOSE': closeBatch,
  'PUT TERMINALS_BUSINESS_UPDATE_REFERENCE': bindTerminal,
  'POST TERMINALS_BUSINESS_TRANSACTIONS': findByReferences,
};

const managedElsewhere = (): never => {
  throw new Refusal(501, 'server/not_available', 'Not available here');
};

export const terminalResources: Record<string, Resource> = {
  // Merchants and their terminals come from a card processor.
  merchants: {
    list: 'merchants',
    prepare: managedElsewhere,
    compose: ({ records, owner }) => {
      const terminals = records.list('terminals', owner);
      return merchant => ({
        ...merchant,
        processorTerminals: terminals.filter(({ merchantId }) => merchantId === merchant.id),
      });
    },
  },
  terminals: { list: 'terminals', prepare: managedElsewhere },
  printers: { list: 'printers', everybody: true },
};
