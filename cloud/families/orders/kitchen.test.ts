/*
 * Drives the order endpoints as one staff member and checks that the kitchen is asked to make what
 * is ordered, once, however the order is paid, changed, refunded, split or merged. A fresh store
 * is opened before each test and closed after it, while the line counter and the random seed run
 * on through the file. Paper plays the device at the till: it takes due tickets by POST, reports
 * outcomes by PUT, and keeps the sum that a cook would read from the printouts. The tests compare
 * that sum, and in some cases the screen tasks, with what the orders still want.
 */
import type { KitchenLine, KitchenTicket } from '@/models/orders/KitchenTicket';
import type { Row } from '../../rest/records';
import { openTestRest } from '../../rest/testing';
import { watchTickets } from './proxyTickets';

let rest: Awaited<ReturnType<typeof openTestRest>>;
let elena: Row;
beforeEach(async () => {
  rest = await openTestRest();
  elena = rest.member('Elena');
  const { records, owner } = rest;
  // The Kitchen tag gets a printer and a screen, so a dish with this tag leaves both a ticket and
  // a workstation task. Tests that need only one of them change the tag afterwards.
  const printer = records.insert('printers', owner, { name: 'Kitchen', type: 'network' });
  const stove = records.insert('workstations', owner, { name: 'Stove', type: 'kitchen-display' });
  const [tag] = records.list('tags', owner, { name: 'Kitchen' });
  records.update(tag, { printerId: printer.id, workstationId: stove.id });
});
afterEach(() => rest.store.close());

const ask = (method: string, path: string, body?: object) => rest.ask(elena, method, path, body);
let count = 0;
/**
 * The running number gives two lines of the same dish different references, so they are not taken
 * for one line.
 */
const line = (name: string, quantity: number) => ({
  ...rest.itemOf(name, quantity),
  orderReference: `line ${++count}`,
});
const save = (...products: object[]) =>
  ask('POST', 'v1/users/me/orders', { businessId: rest.cafe.id, products, orderStatus: 'in-progress' });
const split = async (order: Row, ...bills: object[][]) => {
  const { newOrders } = await ask('POST', 'v1/users/me/orders/split', {
    orderId: order.id,
    bills: bills.map(products => ({ products, services: [] })),
  });
  return newOrders as Row[];
};
const businessUrl = (path: string) => `v1/businesses/${rest.cafe.id}/${path}`;
const merge = (order: Row, ...others: Row[]) =>
  ask('POST', businessUrl(`orders/${order.id}/merge`), { orderIds: others.map(({ id }) => id) });

/** What stands on the kitchen's paper, summed up by dish: each ticket says what is different from the one before. */
class Paper {
  /**
   * Keyed by name and signed. A dish that was withdrawn stays here with 0, and the getter below
   * leaves it out.
   */
  readonly dishes: Record<string, number> = {};

  private add(lines: readonly KitchenLine[], sign: number) {
    for (const { name, quantity } of lines) this.dishes[name] = (this.dishes[name] ?? 0) + sign * quantity;
  }

  /** A till that works on the order, in front of a printer that works or does not. */
  async touch({ id }: Row, works = true) {
    // The POST stamps the free tickets as taken and names their printers. If none is free it
    // answers with a null order and no printers, hence the defaults, and the result is 0.
    const path = `v1/users/me/orders/${id}/kitchen-tickets`;
    const { order, printers = [] } = await ask('POST', path);
    const tickets: KitchenTicket[] = order?.kitchenTickets ?? [];
    for (const ticket of tickets.filter(one => one.dueSince && printers.includes(one.printer))) {
      if (works) {
        // A ticket carries its full lines, so the one it follows is subtracted first. If 2 tarts
        // were printed and the next ticket has 1, the sum goes 2 - 2 + 1 = 1. The first ticket for
        // a printer follows none and subtracts nothing.
        this.add(tickets.find(one => one.id === ticket.after)?.lines ?? [], -1);
        this.add(ticket.lines, 1);
      }
      // A failure is reported too but leaves the sum alone, as nothing came out on paper.
      await ask('PUT', path, { ticket, outcome: works ? 'printed' : 'failed' });
    }
    // Counts the tickets handed to this till, whether or not they were printed, so a failed
    // attempt also gives 1.
    return printers.length;
  }

  /**
   * Negative sums are kept, so a dish withdrawn more often than it was printed fails the
   * comparison. The order is that in which dishes first came onto paper.
   */
  get made() {
    return Object.entries(this.dishes).filter(([, quantity]) => quantity);
  }
}

test('what one till could not print, the next one does, as the order is by then', async () => {
  const paper = new Paper();
  const tarts = await save(line('Lemon Tart', 1));
  expect(await paper.touch(tarts, false)).toBe(1);
  await ask('PUT', `v1/users/me/orders/${tarts.id}`, {
    ...tarts,
    updatedAt: undefined,
    products: [...tarts.products, line('Butter Croissant', 2)],
  });
  // The first call gets the ticket that failed before, now with both dishes. The second finds
  // nothing due.
  expect([await paper.touch(tarts), await paper.touch(tarts)]).toEqual([1, 0]);
  expect(paper.made).toEqual([
    ['Lemon Tart', 1],
    ['Butter Croissant', 2],
  ]);
});

test('what has to be paid first is neither printed nor shown in the kitchen before, and then once', async () => {
  const { records, cafe } = rest;
  const paper = new Paper();
  const shown = () => records.list('workstation-tasks').map(({ name, quantity }) => [name, quantity]);
  // A completed order counts as begun, so it is isPaidFirst that holds the work back here.
  const sent = { businessId: cafe.id, products: [line('Lemon Tart', 2)], orderStatus: 'completed', isPaidFirst: true };
  const order = await ask('POST', 'v1/users/me/orders', sent);
  expect([await paper.touch(order), shown()]).toEqual([0, []]);
  const tenders = [{ type: 'cash', amount: order.total }];
  await ask('POST', `v1/users/me/orders/${order.id}/pay-cash`, { tenders });
  // The elements are evaluated from left to right, so the paper and the screen are read after both
  // touches.
  expect([await paper.touch(order), await paper.touch(order), paper.made, shown()]).toEqual([
    1,
    0,
    [['Lemon Tart', 2]],
    [['Lemon Tart', 2]],
  ]);
});

const HOUR_MS = 60 * 60_000;

test.each([
  ['is taken back while its screen has it to do', 'pending', 0, []],
  ['stays once its screen has finished it', 'completed', 0, [['Lemon Tart', 2]]],
  ['is taken back without a screen, soon after it was sold', null, 0, []],
  ['stays without a screen, long after it was sold', null, 2 * HOUR_MS, [['Lemon Tart', 2]]],
])('a dish whose money goes back %s', async (_, status, age, made) => {
  const { records, cafe, owner } = rest;
  const paper = new Paper();
  // Without a screen there is no task to tell how far the dish is, and the age of the order has to
  // decide.
  if (!status) {
    records.update(records.list('tags', owner, { name: 'Kitchen' })[0], { workstationId: null });
    for (const { id } of records.list('workstations', owner)) records.remove(id);
  }
  const sent = { businessId: cafe.id, products: [line('Lemon Tart', 2)], orderStatus: 'completed' };
  const order = await ask('POST', 'v1/users/me/orders', sent);
  await ask('POST', `v1/users/me/orders/${order.id}/pay-cash`, { tenders: [{ type: 'cash', amount: order.total }] });
  await paper.touch(order);
  // The status and the age have to be in place before the refund, which is judged by them.
  for (const task of records.list('workstation-tasks', owner)) records.update(task, { status });
  records.update(records.get('orders', order.id)!, { createdAt: new Date(Date.now() - age).toISOString() });
  // Both units go back, so the line has max(0, 2 - 2) = 0 left in all four cases. Where the paper
  // still says 2, the dish counts as already made.
  const items = [{ productId: order.products[0].id, quantity: 2, inventoryType: 'return' }];
  await ask('POST', businessUrl(`order-refunds?orderId=${order.id}`), { items });
  await paper.touch(order);
  expect(paper.made).toEqual(made);
});

test('a printer that joins later hears of what is ordered from then on', async () => {
  const { records, owner } = rest;
  const paper = new Paper();
  const table = await save(line('Latte', 2));
  const [tag] = records.list('tags', owner, { name: 'Bar' });
  records.update(tag, { printerId: records.insert('printers', owner, { name: 'Bar', type: 'network' }).id });
  // A part payment changes the order without adding a dish, and must not bring the earlier lattes
  // to the new printer.
  const paid = await ask('POST', `v1/users/me/orders/${table.id}/pay-cash`, { tenders: [{ type: 'cash', amount: 1 }] });
  expect(await paper.touch(table)).toBe(0);
  const products = [...paid.products, line('Espresso', 1)];
  await ask('PUT', `v1/users/me/orders/${table.id}`, { ...paid, updatedAt: undefined, products });
  await paper.touch(table);
  expect(paper.made).toEqual([['Espresso', 1]]);
});

test.each([
  ['never takes', false],
  ['does not take before the cloud starts anew', true],
])(
  'a ticket that the device of its station %s comes out at the counter, and its seller hears of it',
  async (_, ends) => {
    const { records, owner } = rest;
    const proxy = records.insert('proxy-devices', owner, { name: 'Bar tablet', status: 'active' });
    const [tag] = records.list('tags', owner, { name: 'Kitchen' });
    records.update(tag, { printerId: null, onlineProxyId: proxy.id });
    // Fake timers have to be in place before the order is saved, so that the waiting it starts can
    // be advanced by hand. The three left real let awaited requests go on.
    jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
    try {
      const paper = new Paper();
      const order = await save(line('Lemon Tart', 1));
      // The ticket still belongs to the station's own device, so the till is given nothing.
      expect(await paper.touch(order)).toBe(0);
      if (ends) {
        // Dropping the timers stands for a restart: the waiting is lost, and watchTickets has to
        // take it up again from the records alone.
        jest.clearAllTimers();
        watchTickets(records);
      }
      await jest.advanceTimersByTimeAsync(2 * 60_000);
      expect([await paper.touch(order), await paper.touch(order)]).toEqual([1, 0]);
      expect(paper.made).toEqual([['Lemon Tart', 1]]);
      const told = records.list('messages', `users/${elena.id}`, { entityId: order.id });
      expect(told.map(({ content }) => content)).toEqual(['1 × Lemon Tart']);
    } finally {
      // Also runs after a failed expectation, as fake timers would otherwise reach the following
      // tests.
      jest.useRealTimers();
    }
  },
);

test('the team hears once of a printer that does not answer a kiosk, and of one without paper', async () => {
  const { records } = rest;
  const heardOf = ({ id }: Row) =>
    records.list('messages', `users/${elena.id}`, { entityId: id }).filter(({ title }) => /Kitchen/.test(title)).length;
  // Reports an outcome without taking the ticket first. The flag isStuck is what makes the cloud
  // consider telling the team.
  const tellOf = async (order: Row, outcome: string) => {
    const path = `v1/users/me/orders/${order.id}/kitchen-tickets`;
    const ticket = { ...records.get('orders', order.id)!.kitchenTickets[0], isStuck: true };
    await ask('PUT', path, { ticket, outcome });
  };
  const [silent, paperless, atTill] = [
    await save(line('Lemon Tart', 1)),
    await save(line('Lemon Tart', 1)),
    await save(line('Lemon Tart', 1)),
  ];
  // Only orders from a kiosk are reported, so the third one stays as it is and expects no message.
  for (const order of [silent, paperless]) records.update(records.get('orders', order.id)!, { sourceEntity: 'kiosk' });
  // The first failure marks the due ticket as reported, so the second for the same order sends
  // nothing more.
  for (const order of [silent, silent, atTill]) await tellOf(order, 'failed');
  await tellOf(paperless, 'printed');
  expect([silent, paperless, atTill].map(heardOf)).toEqual([1, 1, 0]);
});

/** The same numbers in every run. */
let seed = 5;
/**
 * Gives 0 to limit - 1. From 5 the first seed is 241,355, so below(2) gives 1 and below(3) would
 * give 2. The products stay far below 2^53 and are exact. One more or one fewer call changes all
 * later choices.
 */
const below = (limit: number) => {
  seed = (seed * 48_271) % 2_147_483_647;
  return seed % limit;
};
const any = <T>(list: T[]) => list[below(list.length)];

test.each([
  ['leaves', (id: number) => ask('PUT', `v1/users/me/orders/${id}/canceled`)],
  ['has it taken off', (id: number) => ask('PUT', `v1/users/me/orders/${id}`, { products: [] })],
])('a dish that guests share is made, though the one who had it on her bill %s', async (_, end) => {
  const paper = new Paper();
  const table = await save(line('Lemon Tart', 1));
  const [{ id, price }] = table.products;
  const third = [{ id, quantity: 1, customPricing: true, price: price / 3 }];
  const others = await split(table, third, third, third);
  await paper.touch(table);
  // The other orders are touched as well, because the dish may have to pass to one of them when
  // its holder leaves. It comes off the paper when the last of the three has gone.
  const leave = async (order: Row) => {
    await end(order.id);
    for (const one of [table, ...others]) await paper.touch(one);
    return paper.made;
  };
  expect(await leave(table)).toEqual([['Lemon Tart', 1]]);
  expect(await leave(others[0])).toEqual([['Lemon Tart', 1]]);
  expect(await leave(others[1])).toEqual([]);
});

test('however tables are split and joined, each dish is made once', async () => {
  const { records, owner } = rest;
  const paper = new Paper();
  const dishes = ['Lemon Tart', 'Butter Croissant', 'Avocado Toast'];
  const open = () =>
    records
      .list('orders', owner)
      .filter(({ orderStatus, products }) => orderStatus === 'in-progress' && products.length > 0);

  /** Two guests who take their pieces, or three who share one dish. */
  const share = ([first, ...others]: Row[]) => {
    if (first.quantity === 1 && below(2))
      return [1, 2, 3].map(() => [{ id: first.id, quantity: 1, customPricing: true, price: first.price / 3 }]);
    // With three tarts and one toast, the first bill gets one tart and the second gets the toast.
    const mine = [first, ...others].flatMap(({ id, quantity }) => (quantity > 1 ? { id, quantity: 1 } : []));
    return [mine.length ? mine : [first], [first, ...others].filter(({ quantity }) => quantity === 1)];
  };
  const rearrange = [
    async () => {
      const order = any(open());
      await split(order, ...share(order.products));
    },
    async () => {
      const [one, other] = [any(open()), any(open())];
      // Both picks may be the same order, which cannot be merged with itself.
      if (one.id !== other.id) await merge(one, other);
    },
    async () => {
      const [one, other] = [any(open()), any(open())];
      const products = [{ id: any(one.products as Row[]).id, quantity: 1 }];
      await ask('POST', businessUrl(`orders/${one.id}/send-products`), { targetOrderId: other.id, products });
    },
  ];
  // One of six is picked with equal chance. Printing fails about half the time, and a cancellation
  // happens only when below(3) gives 0.
  const work = [
    ...rearrange,
    async () => void (await save(line(any(dishes), 1), line(any(dishes), 1 + below(3)))),
    async () => void (await paper.touch(any(open()), below(2) === 0)),
    async () => void (below(3) || (await ask('PUT', `v1/users/me/orders/${any(open()).id}/canceled`))),
  ];
  // Canceled and emptied orders are touched too, so that withdrawals still due reach the paper. A
  // pending task with quantity 0 has nothing left to make and is canceled.
  const finish = async () => {
    for (const { id } of records.list('orders', owner)) await paper.touch({ id });
    for (const task of records.list('workstation-tasks', owner, { status: 'pending' }))
      records.update(task, { status: task.quantity ? 'completed' : 'canceled' });
  };
  // Units made under another order are taken off, as wantedLines does. A tart shared by three,
  // with madeElsewhere 1 on two of them, adds up to 1 + 0 + 0 = 1.
  const sum = (lines: Row[]) => {
    const sums: Record<string, number> = {};
    for (const { name, quantity, madeElsewhere = 0 } of lines)
      sums[name] = (sums[name] ?? 0) + quantity - madeElsewhere;
    return Object.entries(sums).sort();
  };

  for (let day = 0; day < 8; day++) {
    for (let step = 0; step < 12; step++) {
      // Keeps at least one order open, so that any(open()) finds something. Orders and paper carry
      // over from day to day.
      if (open().length < 2) await save(line('Lemon Tart', 2));
      await any(work)();
    }
    await finish();
    const ordered = sum(open().flatMap(({ products }) => products));
    expect(paper.made.sort()).toEqual(ordered);
    // Completed tasks are looked up by the orders open now, so they must have moved along with
    // their dishes.
    const done = open().flatMap(({ id }) =>
      records.list('workstation-tasks', owner, { orderId: id, status: 'completed' }),
    );
    expect(sum(done)).toEqual(ordered);
    // What has been made is known wherever it goes.
    if (open().length > 1) for (let step = 0; step < 8; step++) await any(rearrange)();
    // Moving finished dishes around must leave no ticket due and no task pending.
    for (const { id } of records.list('orders', owner)) expect(await paper.touch({ id })).toBe(0);
    expect(records.list('workstation-tasks', owner, { status: 'pending' })).toEqual([]);
  }
});
