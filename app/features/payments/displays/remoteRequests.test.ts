import { session } from '@/foundation/session';
import type { RemoteRequest } from '@/models/devices/CustomerDisplay';
import { RemoteRequests } from './remoteRequests';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));
jest.mock('@/shell/navigation/navigate', () => ({
  navigate: jest.fn(async () => {}),
  navigateFromRoot: jest.fn(async () => {}),
}));
const mockOrder = { needPayment: () => true, getSerialized: () => null };
jest.mock('@/api/ConnectionManager', () => ({
  ConnectionManager: { getInstance: () => ({ retrieveOrder: async () => mockOrder }) },
}));

const request = { id: 'a', displayId: 1, orderId: 7, status: 'none', requestType: 'payment' } as RemoteRequest;

/** A display on which a customer holds her card at the terminal, which hears the third call to stop. */
async function pay(hasPaid: boolean) {
  jest.spyOn(session(), 'getApplicationFocus').mockReturnValue('customer_display' as never);
  let calls = 0;
  const told: unknown[] = [];
  const requests = new RemoteRequests({
    closeBatch: async () => {},
    isAtWork: () => calls < 3,
    stop: async () => {
      calls++;
      expect(requests.mayCharge()).toBe(false);
    },
    requireUnpaid: async () => hasPaid && Promise.reject(new Error('paid')),
    startsWithCard: () => false,
    paid: () => {},
  });
  const tell = async (_: RemoteRequest, change: Partial<RemoteRequest>) => void told.push(change.status);
  await requests.handle(request, tell);
  expect(requests.mayCharge()).toBe(true);
  await requests.handle({ ...request, status: 'pending', isCalledOff: true }, tell);
  return { told, isBusy: requests.isBusyWithPaymentRequest() };
}

it('gives a payment back only after its terminal has stopped', async () => {
  expect(await pay(false)).toEqual({ told: ['pending', 'canceled'], isBusy: false });
});

it('keeps a payment whose card may have been charged', async () => {
  expect(await pay(true)).toEqual({ told: ['pending'], isBusy: true });
});

it('gives back what was called off while it was switched off, unless a card has paid', async () => {
  const wanted = { ...request, status: 'pending', isCalledOff: true } as RemoteRequest;
  const restart = async (hasPaid: boolean) => {
    const told: unknown[] = [];
    const requests = new RemoteRequests({
      closeBatch: async () => {},
      isAtWork: () => false,
      stop: async () => {},
      requireUnpaid: async () => hasPaid && Promise.reject(new Error('paid')),
      startsWithCard: () => false,
      paid: () => {},
    });
    await requests.handle(wanted, async (_, change) => void told.push(change.status));
    return { told, isBusy: requests.isBusyWithPaymentRequest() };
  };
  expect(await restart(false)).toEqual({ told: ['canceled'], isBusy: false });
  expect(await restart(true)).toEqual({ told: [], isBusy: true });
});
