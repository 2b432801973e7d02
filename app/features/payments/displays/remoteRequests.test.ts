/*
 * Drives RemoteRequests with a fake terminal and a tell function that records or refuses what is
 * written, so a test can read off what the asking side would hear. The first tests call a payment
 * off, while it runs and after a restart, with and without a card that may have paid. The later
 * groups cut the network through isOn, which makes tell throw, and move fake timers on to see
 * which steps and which answers of the cashier are said again.
 */
import { session } from '@/foundation/session';
import type { RemoteRequest } from '@/models/devices/CustomerDisplay';
import { backend } from '@/platform/backend';
import { RemoteRequests } from './remoteRequests';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));
jest.mock('@/shell/navigation/navigate', () => ({
  navigate: jest.fn(async () => {}),
  navigateFromRoot: jest.fn(async () => {}),
}));
/**
 * The name has to begin with mock: jest lifts the factory below above the declarations and refuses
 * other outer variables in it. An order that still needs payment keeps collect from ending the
 * request at once.
 */
const mockOrder = { needPayment: () => true, getSerialized: () => null };
jest.mock('@/api/ConnectionManager', () => ({
  ConnectionManager: { getInstance: () => ({ retrieveOrder: async () => mockOrder }) },
}));

const request = { id: 'a', displayId: 1, orderId: 7, status: 'none', requestType: 'payment' } as RemoteRequest;
const idleTerminal = {
  closeBatch: async () => {},
  isAtWork: () => false,
  stop: async () => {},
  requireUnpaid: async () => {},
  noteOutcome: async () => {},
  startsWithCard: () => false,
  paid: () => {},
};

/** A display on which a customer holds her card at the terminal, which hears the third call to stop. */
async function pay(hasPaid: boolean) {
  jest.spyOn(session(), 'getApplicationFocus').mockReturnValue('customer_display' as never);
  let calls = 0;
  const told: unknown[] = [];
  const requests = new RemoteRequests({
    ...idleTerminal,
    // After 0, 1 and 2 calls it is still at work, so callOff stops it three times before it asks
    // whether the order is unpaid.
    isAtWork: () => calls < 3,
    stop: async () => {
      calls++;
      expect(requests.mayCharge()).toBe(false);
    },
    // Only a rejection counts as possibly paid; resolving with false means unpaid.
    requireUnpaid: async () => hasPaid && Promise.reject(new Error('paid')),
  });
  const tell = async (_: RemoteRequest, change: Partial<RemoteRequest>) => void told.push(change.status);
  await requests.handle(request, tell);
  expect(requests.mayCharge()).toBe(true);
  // The id is that of the current request, so handle does not begin it again but waits for
  // callOff.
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
      ...idleTerminal,
      requireUnpaid: async () => hasPaid && Promise.reject(new Error('paid')),
    });
    // A pending request counts as begun earlier, so pending is not told again. If a card may have
    // paid, it is processed further and stays current.
    await requests.handle(wanted, async (_, change) => void told.push(change.status));
    return { told, isBusy: requests.isBusyWithPaymentRequest() };
  };
  expect(await restart(false)).toEqual({ told: ['canceled'], isBusy: false });
  expect(await restart(true)).toEqual({ told: [], isBusy: true });
});

describe('a till whose display was without a network', () => {
  let connect: (isConnected: boolean) => unknown = () => {};
  let isOn = true;
  let told: unknown[] = [];

  beforeEach(() => {
    jest.useFakeTimers();
    isOn = true;
    told = [];
    // Without a firebaseId, listen would return before it watches the connection.
    jest.spyOn(session(), 'getUser').mockReturnValue({ firebaseId: 'elena' } as never);
    jest.spyOn(backend.documents, 'listenToQuery').mockReturnValue(() => {});
    // Keeps the callback, so that a test can announce the network's return itself.
    jest.spyOn(backend.documents, 'watchConnection').mockImplementation(tell => {
      connect = tell;
      return () => {};
    });
  });
  afterEach(() => jest.useRealTimers());

  /** The customer chooses her tip, and then how to pay, while nobody hears of it. */
  async function goOnUnheard() {
    const requests = new RemoteRequests(idleTerminal);
    requests.listen('customerDisplays/1');
    await requests.handle({ ...request }, async (_, { step }) => {
      if (!isOn) throw new Error('No network');
      told.push(step);
    });
    requests.tellStep('tip');
    isOn = false;
    requests.tellStep(null);
    requests.tellStep('card');
    // Lets both rejections arrive, so each has set its retry of 10 seconds before the network is
    // back.
    await jest.advanceTimersByTimeAsync(0);
    told = [];
    isOn = true;
    return requests;
  }

  it('hears at once what the customer does now', async () => {
    await goOnUnheard();
    connect(true);
    expect(told).toEqual(['card']);
  });

  it('hears it soon after an outage that was too short to be noticed, and only while she pays', async () => {
    await goOnUnheard();
    // Both retries come due, but the one for null finds that the step is card by now and stays
    // silent. So card is told once.
    await jest.advanceTimersByTimeAsync(60_000);
    expect(told).toEqual(['card']);

    const requests = await goOnUnheard();
    // The request is no longer current, so the waiting retry of card has nothing to say. The cash
    // told with the ending is dropped below.
    await requests.cancelPaymentRequest('cash');
    told = [];
    await jest.advanceTimersByTimeAsync(60_000);
    expect(told).toEqual([]);
  });

  it('asks its cashier about a card whose customer has left the kiosk', async () => {
    const requests = await goOnUnheard();
    isOn = false;
    requests.askTill('unclear', () => {});
    // This clears the current request, so the retry of unclear now depends on left still having
    // the order.
    requests.leavePaymentRequest();
    await jest.advanceTimersByTimeAsync(5_000);
    isOn = true;
    await jest.advanceTimersByTimeAsync(60_000);
    expect(told).toEqual(['unclear']);
  });
});

describe('what the cashier has seen at a terminal that cannot say it', () => {
  let isOn = true;
  let written: RemoteRequest;
  let noted: boolean[] = [];

  beforeEach(() => {
    jest.useFakeTimers();
    isOn = true;
    written = { ...request };
    noted = [];
  });
  afterEach(() => jest.useRealTimers());

  const start = () =>
    new RemoteRequests({ ...idleTerminal, noteOutcome: async (_, isCharged) => void noted.push(isCharged) });
  // Plays the document: handle gets a copy of it, and what is told is merged back only while the
  // network is on.
  const hear = (requests: RemoteRequests) =>
    requests.handle({ ...written }, async (_, change) => {
      if (!isOn) throw new Error('No network');
      Object.assign(written, change);
    });

  it('counts for the question that it answers, though the network goes just then', async () => {
    const requests = start();
    const goOn = jest.fn();
    await hear(requests);
    requests.askTill('unclear', goOn);
    isOn = false;
    written.isCharged = false;
    await hear(requests);
    expect([noted, goOn.mock.calls.length]).toEqual([[false], 1]);

    // The next card is unclear, too, before the till has heard of anything.
    requests.askTill('unclear', goOn);
    // The old false still stands in the document. It is not taken for the second card, because
    // isAnswered holds until a write that clears isCharged succeeds.
    await hear(requests);
    isOn = true;
    await jest.advanceTimersByTimeAsync(60_000);
    expect([noted, written]).toEqual([[false], expect.objectContaining({ step: 'unclear', isCharged: null })]);
    // The retry has cleared the first answer by now, so this one counts for the second card.
    written.isCharged = true;
    await hear(requests);
    expect(noted).toEqual([false, true]);
  });

  it('counts when the device comes back after a restart', async () => {
    // No question is held after a restart. The step reader in the request itself shows that the
    // cashier was asked, so her answer is noted before both fields are cleared.
    Object.assign(written, { status: 'pending', step: 'reader', isCharged: true });
    await hear(start());
    expect([noted, written]).toEqual([[true], expect.objectContaining({ step: null, isCharged: null })]);
  });

  it('does not count for a card that was presented since', async () => {
    const requests = start();
    await hear(requests);
    requests.askTill('unclear', () => {});
    // A new step drops the question, so the late answer is cleared from the document without being
    // noted.
    requests.tellStep('card');
    written.isCharged = true;
    await hear(requests);
    expect([noted, written.isCharged]).toEqual([[], null]);
  });
});
