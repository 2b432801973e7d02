/** @jest-environment node */
import { death, openTestTill, type TestTill } from '../testing';
import { findDue, getNextAlarm, parseBatchHour } from './batchRules';

let box: Awaited<ReturnType<typeof openTestTill>>;
let till: TestTill;
beforeAll(async () => {
  box = await openTestTill();
});
afterAll(() => box.close());

const api = async () => {
  const { ConnectionManager } = await import('@/api/ConnectionManager');
  const { TerminalsApi } = await import('@/api/terminals');
  return ConnectionManager.getInstance(TerminalsApi);
};
const batches = async () => (await import('../BatchManager')).BatchManager.getInstance();
const bound = async () => (await till.app.getBindedTerminal())!;

/** What the terminal has not settled, and how many batches the server has open and closed. */
async function standing() {
  const { ledger } = await till.terminal.state();
  const businessId = till.app.getBusiness()!.id;
  // Each batch becomes text such as "closed 1", status before sales count, and the list is sorted
  // so that the server's order does not matter.
  const all = await (await api()).retrieveEntityBatches(null, businessId, { terminalId: (await bound()).id });
  return {
    unsettled: ledger.filter(entry => !entry.isSettlemented).length,
    batches: all.map(({ status, salesCount }) => `${status} ${salesCount}`).sort(),
  };
}

/** A till whose earlier batches are closed, with one payment by card. */
async function sellOne() {
  till = await box.startNew();
  const manager = await batches();
  await manager.close(await bound());
  // Taken after the close and before the payment, so that a test can add the one batch it expects,
  // as in [...before, 'open 1'].
  const before = (await standing()).batches;
  await till.pay(await till.order());
  return before;
}

/**
 * Calls dead() at the moment of the stop. What it returns is awaited before the close begins, so
 * an asynchronous stop has its spy in place by then.
 */
type Stop = (dead: () => void) => unknown;

/** Where the application stops. In the last case the server knows already. */
const stops: Record<string, Stop> = {
  'before the terminal is asked': dead => {
    jest.spyOn(till.terminal, 'perform').mockImplementation(() => {
      dead();
      return death();
    });
  },
  'before the terminal has answered': dead => {
    const { perform } = till.terminal;
    const call = jest.spyOn(till.terminal, 'perform');
    // The first request really reaches the terminal and only its answer is lost; later ones do not
    // get through at all.
    call.mockImplementationOnce((...given) =>
      perform(...given)
        .then(dead)
        .then(death),
    );
    call.mockImplementation(death);
  },
  'before the server is told': async dead => {
    jest.spyOn(await api(), 'closeTerminalBatch').mockImplementation(() => {
      dead();
      return death();
    });
  },
  'before the server has answered': async dead => {
    const client = await api();
    const { closeTerminalBatch } = client;
    jest
      .spyOn(client, 'closeTerminalBatch')
      .mockImplementation((...given) => closeTerminalBatch.apply(client, given).then(dead).then(death));
  },
};

/** As soon as nobody pays any more. */
async function attend() {
  while (till.payments.isPaymentGuardActive()) await new Promise(resolve => setTimeout(resolve, 10));
  await (await batches()).attend();
}

test.each(Object.entries(stops))(
  'a close that is stopped %s ends on both sides after the start',
  async (moment, stop) => {
    const before = await sellOne();
    // Resolved by dead() from inside the close, not by the end of the close, which may never come.
    // A failure before that moment rejects and fails the test.
    await new Promise<void>((resolve, reject) => {
      Promise.resolve(stop(resolve))
        .then(async () => (await batches()).close(await bound()))
        .catch(reject);
    });

    till = await box.restart();
    // The next customer pays before anybody looks after the batch.
    await till.pay(await till.order());
    await attend();
    const wasDone = moment === 'before the server has answered';
    // Where the server had already closed the first batch, the next payment opens another: 'closed
    // 1', 'open 1', one entry unsettled. In the other cases it joins the batch that is still open,
    // and both are settled together as 'closed 2'.
    expect(await standing()).toEqual({
      unsettled: wasDone ? 1 : 0,
      batches: [...before, ...(wasDone ? ['closed 1', 'open 1'] : ['closed 2'])].sort(),
    });
    await attend();
    expect((await standing()).unsettled).toBe(wasDone ? 1 : 0);
  },
);

test('a terminal that refuses leaves its batch open on both sides, and is not asked again by itself', async () => {
  const before = await sellOne();
  const manager = await batches();
  till.script({ answer: 'declined' });
  await expect(manager.close(await bound())).rejects.toThrow('refuses the settlement');
  await attend();
  expect(await standing()).toEqual({ unsettled: 1, batches: [...before, 'open 1'].sort() });
});

test('whoever asks for the open batch has it afterwards, also when somebody else has asked since', async () => {
  await sellOne();
  const [manager, client, terminal] = await Promise.all([batches(), api(), bound()]);
  manager.setBatch(null);
  const { retrieveCurrentOpenTerminalBatch: read } = client;
  let answerLate = () => {};
  const late = new Promise<void>(resolve => {
    answerLate = resolve;
  });
  const asked = jest.spyOn(client, 'retrieveCurrentOpenTerminalBatch');
  asked.mockImplementationOnce((...given) => read.apply(client, given).finally(() => setTimeout(answerLate, 10)));
  // The second request does not even read until 10 ms after the first has been answered. A manager
  // that dropped the first answer because a newer request was under way would still hold null when
  // the first load ends.
  asked.mockImplementationOnce((...given) => late.then(() => read.apply(client, given)));
  const first = manager.load(terminal);
  manager.load(terminal);
  await first;
  expect(manager.getBatch()?.salesCount).toBe(1);
});

/** All but the clock runs on. */
const REAL = 'nextTick setImmediate clearImmediate setInterval clearInterval setTimeout clearTimeout queueMicrotask';

test('a batch closes by itself at its hour, once', async () => {
  const before = await sellOne();
  const HOUR_MS = 3_600_000;
  const now = Date.now();
  // By the clock on the wall: in the night in which it goes back, an hour later it may show the same.
  const due = new Date(now);
  due.setHours(due.getHours() + 1);
  // parseBatchHour takes two digits for each part only, so 9:05 has to be written as 09:05.
  const batchHour = [due.getHours(), due.getMinutes()].map(part => String(part).padStart(2, '0')).join(':');
  Object.assign(await bound(), { batchType: 'automatic', batchHour });
  // At 14:25 the hour is 15:25, so the last due time is yesterday's, before this batch was opened,
  // and nothing closes yet.
  await attend();
  expect((await standing()).unsettled).toBe(1);

  // At 16:25 today's 15:25 has passed and the batch is older than that, so it is due. The timers
  // stay real because attend() polls with setTimeout and would hang on a faked one.
  jest.useFakeTimers({
    now: now + 2 * HOUR_MS,
    doNotFake: REAL.split(' ') as never,
  });
  await attend();
  jest.useRealTimers();
  expect(await standing()).toEqual({ unsettled: 0, batches: [...before, 'closed 1'].sort() });
});

test.each([
  ['07:30 ', { hours: 7, minutes: 30 }],
  ['7:30', null],
  ['24:00', null],
  ['', null],
])('reads the hour "%s"', (text, hour) => expect(parseBatchHour(text)).toEqual(hour));

const at = (day: number, hour: number, minute = 0) => new Date(2026, 2, day, hour, minute);
const hour = { hours: 23, minutes: 0 };

// At midnight today's 23:00 is still ahead, so the due time is that of the 4th. A close at 23:01
// on the 4th, or an opening at 8:00 on the 5th, is not earlier than it and gives null; a null
// moment does not count.
test.each([
  ['an hour after it', at(5, 0), [], at(4, 23)],
  ['the next morning, when the device was off', at(5, 9), [at(3, 23, 1), at(4, 8)], at(4, 23)],
  ['not a second time', at(5, 9), [at(4, 23, 1)], null],
  ['not with a batch that was opened since', at(5, 9), [null, at(5, 8)], null],
])('a batch closes %s', (_, now, since, due) => expect(findDue(now, hour, since)).toEqual(due));

test('the device wakes up for the next close, or soon again for one that had to wait', () => {
  // At exactly 23:00 today's occurrence no longer lies ahead, so the next alarm is that of the
  // 6th.
  expect([getNextAlarm(at(5, 9), hour, false), getNextAlarm(at(5, 23), hour, false)]).toEqual([at(5, 23), at(6, 23)]);
  expect(getNextAlarm(at(5, 23), hour, true)).toEqual(at(5, 23, 1));
});
