import { formatStandardDate } from '@/foundation/format/dates';
import type { HistoryQuery } from '../pending/historyRecords';
import { TerminalBatch } from './terminalBatch';
import type { TerminalLine } from './terminalLine';
import { TerminalQueue } from './terminalQueue';
import type { TerminalService } from './terminalService';

afterEach(() => jest.useRealTimers());

test('a sale from before the clocks were set back is still in the open batch', async () => {
  const sale = { tranType: 'sale', transactionId: '1', resultCode: '00' };
  const soldAt = formatStandardDate(new Date(2027, 9, 31, 2, 50));
  jest.useFakeTimers({ now: new Date(2027, 9, 31, 2, 10), doNotFake: ['setTimeout', 'clearTimeout'] });
  const line = {
    history: async ({ fromDate, endDate }: HistoryQuery) => ({
      transactions: fromDate <= soldAt && soldAt <= endDate ? [sale] : [],
    }),
  };
  const service = { getIntegratedPaymentType: async () => ({ type: null }) };
  const batch = new TerminalBatch(
    new TerminalQueue(),
    line as unknown as TerminalLine,
    service as unknown as TerminalService,
  );
  expect((await batch.getOpenBatchTransactions()).sale).toHaveLength(1);
});
