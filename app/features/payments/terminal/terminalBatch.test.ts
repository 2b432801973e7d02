/*
 * Reads the open batch through a real queue, with the terminal's history replaced by a function
 * that each test supplies.
 */
import { formatStandardDate } from '@/foundation/format/dates';
import type { HistoryQuery } from '../pending/historyRecords';
import { TerminalBatch } from './terminalBatch';
import type { TerminalLine } from './terminalLine';
import { TerminalQueue } from './terminalQueue';
import type { TerminalService } from './terminalService';

afterEach(() => jest.useRealTimers());

/**
 * A null type is not the one without batch history, so the pages are really asked for.
 */
const batchOf = (history: (query: HistoryQuery) => Promise<object>) =>
  new TerminalBatch(
    new TerminalQueue(),
    { history } as unknown as TerminalLine,
    { getIntegratedPaymentType: async () => ({ type: null }) } as unknown as TerminalService,
  );

test('a terminal that has taken nothing yet has an open batch', async () => {
  expect((await batchOf(async () => ({ transactions: [] })).getOpenBatchTransactions()).sale).toEqual([]);
});

test('a sale from before the clocks were set back is still in the open batch', async () => {
  const sale = { tranType: 'sale', transactionId: '1', resultCode: '00' };
  // Sold at 2:50, before the clock went back; it now shows 2:10. The sale is listed only if the
  // query's end lies at least 40 minutes past the present.
  const soldAt = formatStandardDate(new Date(2027, 9, 31, 2, 50));
  jest.useFakeTimers({ now: new Date(2027, 9, 31, 2, 10), doNotFake: ['setTimeout', 'clearTimeout'] });
  const batch = batchOf(async ({ fromDate, endDate }) => ({
    transactions: fromDate <= soldAt && soldAt <= endDate ? [sale] : [],
  }));
  expect((await batch.getOpenBatchTransactions()).sale).toHaveLength(1);
});
