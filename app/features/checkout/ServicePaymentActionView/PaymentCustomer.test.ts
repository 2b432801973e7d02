/*
 * Checks that a payment with points tells the cloud which payment request it belongs to. The stub
 * for payOnce runs the send callback at once with a fake client, so the arguments of the report
 * can be read afterwards.
 */
import { PaymentManager } from '@/features/payments/PaymentManager';
import { Order } from '@/models/orders/Order';
import { PaymentCustomer } from './PaymentCustomer';
import type { PaymentScreen } from './PaymentScreen';

/**
 * Jest lifts the mock below above the imports; the prefix mock lets its factory use this variable.
 */
const mockReport = jest.fn(async (..._sent: unknown[]) => {});
jest.mock('../charge/payOnce', () => ({
  payOnce: async (order: object, _attempt: object, send: (client: object) => Promise<unknown>) => {
    await send({ loyaltyCreditPaymentReceived: mockReport });
    return { order };
  },
}));

test('points pay at a device to which a till has sent the customer: the cloud hears for which request', async () => {
  jest.spyOn(PaymentManager.getInstance(), 'getPaymentRequestId').mockReturnValue('from the till');
  const request = { order: new Order(), skippedTotal: 0, tips: [] };
  const customer = new PaymentCustomer({ tenders: { request: () => request } } as unknown as PaymentScreen);
  await customer.spending.payCredit({ amount: 5, points: 100 });
  expect(mockReport.mock.lastCall).toContain('from the till');
});
