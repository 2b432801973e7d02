/** @jest-environment node */
import { once } from 'node:events';
import { type AddressInfo, createServer, type Socket } from 'node:net';
import { formatPrintDate } from '@/foundation/format/dateFields';
import { Printer } from '@/models/devices/Printer';
import { openTestPrinting, type TestPrinting } from './testing';

/**
 * One box serves the whole file, so records changed in one test are still changed in the next
 * unless they are put back. The till in `counter` is new for each test.
 */
let box: Awaited<ReturnType<typeof openTestPrinting>>;
let counter: TestPrinting;
beforeAll(async () => {
  box = await openTestPrinting();
});
beforeEach(async () => {
  counter = await box.startNew();
  await counter.choose('Counter');
});
afterAll(() => box.close());

/**
 * Counts the papers of each printer in the order of the names: [2, 0] for 'Counter' and 'Kitchen'
 * means two at the counter and none in the kitchen.
 */
const papers = async (...names: string[]) => Promise.all(names.map(async name => (await counter.paper(name)).length));
/** As somebody does in the back office, until the test is over. */
const changed: (() => void)[] = [];
/**
 * Keeps the row as it was read and writes it back after the test. That holds only as long as
 * `update` leaves the object it is given untouched.
 */
function change(collection: string, name: string, fields: object) {
  const [row] = box.records.list(collection, null, { name });
  box.records.update(row, fields);
  changed.push(() => void box.records.update(row));
}
afterEach(() => {
  // splice(0) empties the list while handing it over, so no undo runs twice. The last change is
  // undone first, so a row changed twice ends as it was before the first.
  for (const undo of changed.splice(0).toReversed()) undo();
});
/**
 * Each trouble as [name, paper, count], where the count is the number of documents that wait for
 * that printer.
 */
const troubles = () => counter.outbox.getTroubles().map(({ name, paper, count }) => [name, paper, count]);

test('a cash payment opens the drawer, prints its receipt and tells kitchen and bar, each once', async () => {
  await counter.keep('PRINTER_DRAWER', 'true');
  await counter.manager.openDrawer('cash taken');
  const paid = await counter.payInCash(await counter.order(['Latte', 'Butter Croissant']), 20);
  await counter.manager.printOrder(paid);
  const [drawer, receipt] = await counter.paper('Counter');
  // Opening the drawer leaves an entry without text among the papers, so an empty string here
  // stands for the drawer.
  expect(drawer).toBe('');
  expect(receipt).toMatch(/1 Latte +\$5\.00\n1 Butter Croissant +\$4\.25/);
  expect(await counter.paper('Kitchen')).toEqual([expect.stringContaining('\n1 Butter Croissant\n')]);
  expect(await counter.paper('Bar')).toEqual([expect.stringContaining('\n1 Latte\n')]);

  await counter.manager.printOrder(paid, 'standby');
  await counter.manager.printOrderItemsFromTags(paid);
  // The counter goes from 2 to 3 by the second receipt; kitchen and bar stay at 1, because the
  // same order holds no news for them.
  expect(await papers('Counter', 'Kitchen', 'Bar')).toEqual([3, 1, 1]);

  // Somebody has lost the tickets. They are no news, and the next step says nothing twice.
  const known = await counter.client.retrieveOrder(counter.app.getUser()!.id, paid.id);
  await counter.manager.printKitchenCopies(known);
  // The copy must not count as a step of the order: after it, the kitchen still knows the same
  // dishes and gets nothing more.
  await counter.manager.printOrderItemsFromTags(known);
  const [, copy, ...more] = await counter.paper('Kitchen');
  expect(copy).toMatch(/COPY[\s\S]*\n1 Butter Croissant\n/);
  expect(more).toEqual([]);
});

test('whoever buys a gift card gets it with the receipt, and not with a copy', async () => {
  const paid = await counter.payInCash(await counter.order(['Gift Card $25']));
  await counter.manager.printOrder(paid);
  await counter.manager.printOrder(paid, 'standby');
  // The first call gives two papers, receipt and card; the second gives one, marked COPY. A card
  // printed again would show up in `copies`.
  const [receipt, card, ...copies] = await counter.paper('Counter');
  expect(receipt).toMatch(/TOTAL +\$25\.00/);
  // Four groups of four digits with a space between them, as the card's number is printed.
  expect(card).toMatch(/(\d{4} ){3}\d{4}/);
  expect(copies).toEqual([expect.stringContaining('COPY')]);
});

test('a drawer can be set to open after the receipt, if one comes out by itself', async () => {
  for (const name of ['PRINTER_DRAWER', 'PRINTER_DRAWER_AFTER', 'PRINTER_AUTOMATIC'] as const)
    await counter.keep(name, 'true');
  const sell = async () => {
    await counter.manager.openDrawer('cash taken');
    await counter.manager.printOrder(await counter.payInCash(await counter.order(['Latte'])));
  };
  // With automatic printing on, the drawer waits for the receipt. In the second sale it is off, so
  // the drawer opens at once although PRINTER_DRAWER_AFTER is still set: waiting for a receipt
  // that may not come would leave it shut.
  await sell();
  await counter.keep('PRINTER_AUTOMATIC', 'false');
  await sell();
  // An empty paper is falsy and so counts as the drawer; the list shows the order across both
  // sales.
  expect((await counter.paper('Counter')).map(paper => (paper ? 'receipt' : 'drawer'))).toEqual([
    'receipt',
    'drawer',
    'drawer',
    'receipt',
  ]);
});

test('a printer that is off keeps its tickets, over a restart too, and prints them in order and once', async () => {
  await counter.setMood('Kitchen', 'off');
  for (const dish of ['Butter Croissant', 'Avocado Toast'])
    await counter.manager.printOrder(await counter.payInCash(await counter.order([dish])));
  expect(await papers('Counter', 'Kitchen')).toEqual([2, 0]);
  // Both tickets stand in one trouble, as troubles are gathered by printer and not by document.
  expect(troubles()).toEqual([['Kitchen', 'none', 2]]);

  // The restarted till has to take the waiting tickets from what was stored. resume() alone must
  // neither lose nor double them.
  counter = await box.restart();
  await counter.outbox.resume();
  expect(troubles()).toEqual([['Kitchen', 'none', 2]]);
  // The printer is still off, so this try fails. The count has to stay at 2: a failed try puts no
  // further document in the queue.
  await counter.outbox.retry(counter.outbox.getTroubles()[0]);
  expect(troubles()).toEqual([['Kitchen', 'none', 2]]);
  await counter.setMood('Kitchen', 'ready');
  await counter.outbox.retry(counter.outbox.getTroubles()[0]);
  const tickets = await counter.paper('Kitchen');
  // One retry brings out both tickets, in the order in which they were sold.
  expect(tickets).toEqual([expect.stringContaining('Butter Croissant'), expect.stringContaining('Avocado Toast')]);
  expect(troubles()).toEqual([]);
});

test('an application that ends while it prints goes on with the next document, and asks about the one begun', async () => {
  await counter.setMood('Counter', 'slow');
  const { manager } = counter;
  const printer = (await manager.getBluetoothDevice())!;
  // Neither print is awaited yet. The printer is slow, so 100 ms later 'one' has begun and 'two'
  // is still waiting behind it.
  const prints = ['one', 'two'].map(text => manager.print(printer, [manager.drawText(text)]));
  await new Promise(resolve => setTimeout(resolve, 100));
  // The queue as it is stored in the middle of the first document, which is what an application
  // that ended now would leave behind.
  const stored = await counter.preference('PRINTS_WAITING');
  await Promise.all(prints);
  await counter.clear('Counter');
  // By now both documents have come out and the stored queue has moved on. Clearing the paper and
  // putting the snapshot back makes the restart begin from the moment in between.
  await counter.keep('PRINTS_WAITING', stored!);

  counter = await box.restart();
  await counter.outbox.resume();
  // 'two' had not begun and is printed. Part of 'one' may be on paper, so it is not sent again by
  // itself but waits as 'unsure' for somebody to decide.
  expect([await counter.paper('Counter'), troubles()]).toEqual([['two'], [['Counter', 'unsure', 1]]]);
});

test('what waits comes out by itself once its printer is switched on, unless it is of yesterday', async () => {
  await counter.setMood('Kitchen', 'off');
  const print = async (dish: string) =>
    counter.manager.printOrderItemsFromTags(await counter.payInCash(await counter.order([dish])));
  // Only Date.now is set back, by 24 hours, and only for the first ticket, so that one is a day
  // old when the printer comes on.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 24 * 3_600_000);
  await print('Butter Croissant');
  clock.mockRestore();
  await print('Avocado Toast');
  await counter.setMood('Kitchen', 'ready');
  // Nothing calls retry here: what comes out in this time was sent by the queue itself.
  await new Promise(resolve => setTimeout(resolve, 40_000));
  expect(await counter.paper('Kitchen')).toEqual([expect.stringContaining('Avocado Toast')]);
  // The old ticket is not lost. It stays as a trouble marked late, with its dishes by name, so
  // that somebody can still decide about it.
  expect(counter.outbox.getTroubles()).toMatchObject([{ isLate: true, dishes: [{ name: 'Butter Croissant' }] }]);
});

test('the kitchen knows nothing of a ticket that was thrown away, and still knows those before it', async () => {
  const { manager, outbox } = counter;
  const order = await counter.order(['Butter Croissant']);
  // Traced: 1 is thrown away, so 2 prints as a new dish, without "was". 3 is thrown away as well,
  // so 4 is compared with 2, the last quantity the kitchen has seen, and not with 3.
  for (const [quantity, mood] of [
    [1, 'off'],
    [2, 'ready'],
    [3, 'off'],
    [4, 'ready'],
  ] as const) {
    await counter.setMood('Kitchen', mood);
    const saved = await counter.change(order, [quantity]);
    await manager.printOrderItemsFromTags(saved);
    // Only the rounds with the printer off leave a trouble; in the others this loop has nothing to
    // do.
    for (const trouble of outbox.getTroubles()) await outbox.dismiss(trouble);
    // Nobody prints what somebody did not want.
    await manager.printOrderItemsFromTags(saved);
  }
  expect(await counter.paper('Kitchen')).toEqual([
    expect.stringContaining('\n2 Butter Croissant\n'),
    expect.stringContaining('\n4 Butter Croissant (was 2)\n'),
  ]);
});

describe('printers of other makers', () => {
  /** Answers no question; `serve` says what it does with a document. */
  async function install(serve: (socket: Socket) => void) {
    const received: Buffer[] = [];
    // With allowHalfOpen, Node does not close the server's side when the sender has finished.
    // When, or whether, the printer hangs up is thus left to `serve`.
    const server = createServer({ allowHalfOpen: true }, socket => {
      socket
        .unref()
        .on('data', bytes => received.push(bytes))
        .on('error', () => {});
      serve(socket);
    }).listen(0, '127.0.0.1');
    // Port 0 lets the system choose a free port, which address() can tell only once the server is
    // listening.
    await once(server, 'listening');
    // The reference has a space at either end, so these tests also need printing to cope with an
    // address typed that way.
    const reference = ` 127.0.0.1:${(server.address() as AddressInfo).port} `;
    return {
      received,
      server,
      printer: new Printer().deserialize({ name: 'Grill', type: 'network', reference, size: 32 }),
    };
  }
  // Closes its own side as soon as the sender has closed the other, as a printer does that has
  // taken everything.
  const hangUp = (socket: Socket) => socket.on('end', () => socket.end());

  test('receive the bytes of the document, and after them only questions', async () => {
    const { printer, received, server } = await install(hangUp);
    const document = Buffer.concat(await counter.testPage());
    await counter.manager.print(printer, [document]);
    const all = Buffer.concat(received);
    // The document has to arrive first and unchanged. What follows it is compared apart, byte for
    // byte, so that nothing printable can slip in behind.
    expect(all.subarray(0, document.length).equals(document)).toBe(true);
    // These six bytes are the questions. This server leaves them unanswered, and the print above
    // has ended all the same.
    expect([...all.subarray(document.length)]).toEqual([16, 4, 4, 29, 114, 1]);
    server.close();
  });

  // Cut off while bytes were arriving, nobody can tell how much was printed, hence 'unsure'. A
  // printer that takes everything and just keeps the line open has given no sign of failure, so
  // null stands for no trouble.
  test.each([
    [
      'breaks off in the middle of its first document',
      (socket: Socket) => socket.on('data', () => socket.resetAndDestroy()),
      ['Grill', 'unsure', 1],
    ],
    ['never hangs up', () => {}, null],
  ])('one that %s', async (_, serve, trouble) => {
    const { printer, server } = await install(serve);
    await counter.manager.print(printer, await counter.testPage());
    expect(troubles()).toEqual(trouble ? [trouble] : []);
    server.close();
  });

  test('one that hangs up late has printed, and one that is busy is asked again', async () => {
    // The server reads `wait` when a connection ends, so setting it to 15,000 below slows the
    // second print only.
    let wait = 0;
    const { printer, server } = await install(socket => socket.on('end', () => setTimeout(() => socket.end(), wait)));
    await counter.manager.print(printer, await counter.testPage());
    wait = 15_000;
    await counter.manager.print(printer, await counter.testPage());
    // A late end of the connection must not be taken for a failure: the document would otherwise
    // be offered again although it is on paper.
    expect(troubles()).toEqual([]);
    server.close();

    const { sockets } = await import('@/platform/sockets');
    // Only the next connection is refused; the one after it goes through. One paper and no trouble
    // show that the print was tried again without anybody asking.
    jest.spyOn(sockets, 'connect').mockRejectedValueOnce(new Error('ECONNREFUSED'));
    const selected = (await counter.manager.getBluetoothDevice())!;
    await counter.manager.print(selected, await counter.testPage());
    expect([await papers('Counter'), troubles()]).toEqual([[1], []]);
  });
});

test('"Do not print" means what is on the screen, not a ticket that comes while the printer is tried', async () => {
  const { manager, outbox } = counter;
  await counter.setMood('Kitchen', 'off');
  const [first, second] = await Promise.all(['Butter Croissant', 'Avocado Toast'].map(dish => counter.order([dish])));
  await manager.printOrderItemsFromTags(first);
  // Taken while only the first ticket waits. The object stands for what somebody sees on the
  // screen when they decide.
  const [shown] = outbox.getTroubles();
  // Not awaited, so that the second ticket reaches the queue while the retry and the dismissal
  // below are under way.
  const more = manager.printOrderItemsFromTags(second);
  await Promise.all([outbox.retry(shown), outbox.dismiss(shown), more]);
  // Dismissing `shown` removes the ticket it was taken with. The count of 1 is the second ticket,
  // which came later and has to survive.
  expect(troubles()).toEqual([['Kitchen', 'none', 1]]);
  await counter.setMood('Kitchen', 'ready');
  await outbox.retry(outbox.getTroubles()[0]);
  expect(await counter.paper('Kitchen')).toEqual([expect.stringContaining('Avocado Toast')]);
});

test('a corrected address brings the tickets that wait, whoever has corrected it', async () => {
  const { client, app, manager, outbox } = counter;
  const businessId = app.getBusiness()!.id!;
  // The callback is async, so `kitchen` and `bar` are promises, and each use below has to await
  // them.
  const [kitchen, bar] = ['Kitchen', 'Bar'].map(
    async name => (await client.retrievePrinters(null, businessId)).find(printer => printer.name === name)!,
  );
  const { reference } = await kitchen;
  const move = async (to: string | null) =>
    client.updatePrinter(null, businessId, (await kitchen).copyWith({ reference: to }));
  // Nothing is expected to answer at this address, so the ticket has to wait.
  await move('127.0.0.1:9');
  await manager.printOrderItemsFromTags(await counter.order(['Butter Croissant']));
  expect(troubles()).toEqual([['Kitchen', 'none', 1]]);
  // Only the printer's record changes, not the ticket. For the retry to reach the other printer,
  // the address must be looked up again and not kept from the time the ticket was made.
  await move((await bar).reference);
  await outbox.retry(outbox.getTroubles()[0]);
  // The paper comes out at "Bar", because the record named "Kitchen" now carries the address of
  // that printer.
  expect([await papers('Kitchen', 'Bar'), troubles()]).toEqual([[0, 1], []]);
  // The printers belong to the shared box, so the old address has to be put back by hand.
  await move(reference);
});

test('when a printer is given up, its tickets come out at the counter, those that wait too', async () => {
  const { client, app, manager, outbox } = counter;
  const businessId = app.getBusiness()!.id!;
  const grill = await client.createPrinter(
    null,
    businessId,
    new Printer().deserialize({ name: 'Grill', type: 'network', reference: '127.0.0.1:9', size: 32 }),
  );
  // Points the station to the new printer, by id and with a copy of its details. Unlike the
  // printer itself, this change is undone after the test.
  change('tags', 'Kitchen', { printerId: grill.id, printerDetails: grill.toJSON() });
  const order = await counter.order(['Butter Croissant']);
  await manager.printOrderItemsFromTags(order);
  expect(troubles()).toEqual([['Grill', 'none', 1]]);
  await client.deletePrinter(null, businessId, grill.id);
  await outbox.retry(outbox.getTroubles()[0]);
  // The first ticket was already waiting when the printer was deleted, this one is made
  // afterwards. Both have to find the till's own printer.
  await manager.printOrderItemsFromTags(await counter.order(['Avocado Toast']));
  expect(await counter.paper('Counter')).toEqual([
    expect.stringContaining('Butter Croissant'),
    expect.stringContaining('Avocado Toast'),
  ]);
  expect(troubles()).toEqual([]);
});

test('whoever deletes a station takes no dish back that is being made', async () => {
  const order = await counter.order(['Butter Croissant', 'Avocado Toast']);
  await counter.manager.printOrderItemsFromTags(order);
  // From here on the dish belongs to no station, though the kitchen already has its ticket.
  change('items', 'Butter Croissant', { itemTagIds: [] });
  // The quantities are the same as before, so the missing station is the only difference. It must
  // not read as a dish taken back.
  await counter.manager.printOrderItemsFromTags(await counter.change(order, [1, 1]));
  expect(await papers('Kitchen')).toEqual([1]);
  await counter.manager.printOrderItemsFromTags(await counter.change(order, [0, 1]));
  // Now the quantity really falls from 1 to 0. The removal still goes to the kitchen, which was
  // told to make the dish, although the item no longer names that station.
  expect((await counter.paper('Kitchen'))[1]).toMatch(/REMOVE\n1 Butter Croissant/);
});

test('a drawer that stays shut says so, and opens when it is asked again', async () => {
  const { manager, outbox } = counter;
  await counter.keep('PRINTER_DRAWER', 'true');
  await counter.setMood('Counter', 'off');
  await manager.openDrawer('cash taken');
  // A drawer has a state of its own, 'shut', since there is no paper to ask about.
  expect(troubles()).toEqual([['Counter', 'shut', 1]]);
  await counter.setMood('Counter', 'ready');
  await outbox.retry(outbox.getTroubles()[0]);
  // The one empty entry is the drawer opening; a second would mean that both attempts had reached
  // it.
  expect([await counter.paper('Counter'), troubles()]).toEqual([[''], []]);
});

test('what a shut drawer says is gone by the next sale', async () => {
  await counter.keep('PRINTER_DRAWER', 'true');
  await counter.setMood('Counter', 'off');
  // The spy only records the timers and still lets them run, so the 15 second one can be picked
  // out without waiting for it.
  const later = jest.spyOn(global, 'setTimeout');
  await counter.manager.openDrawer('cash taken');
  // Searched from the end, as other timers may have been set before. If the waiting time of the
  // message changes, this number has to change with it.
  const [end] = later.mock.calls.findLast(([, wait]) => wait === 15_000)!;
  later.mockRestore();
  // Runs the callback at once in place of the timer, which stands for the 15 seconds having
  // passed.
  end();
  expect(troubles()).toEqual([]);
  await counter.setMood('Counter', 'ready');
});

test('out of paper, the printer holds what it took: with a new roll it comes out by itself, and once', async () => {
  await counter.setMood('Kitchen', 'no-paper');
  await counter.manager.printOrderItemsFromTags(await counter.order(['Butter Croissant']));
  // Trying again while the paper is out must not send the ticket a second time: the printer
  // already holds it, and each copy would come out with the new roll.
  await counter.outbox.retry(counter.outbox.getTroubles()[0]);
  expect(troubles()).toEqual([['Kitchen', 'held', 1]]);
  await counter.setMood('Kitchen', 'ready');
  // The next ticket reaches the printer when it has paper again. Two papers in all, the held one
  // and this one, show that the first was not repeated and its trouble is cleared.
  await counter.manager.printOrderItemsFromTags(await counter.order(['Avocado Toast']));
  expect([await papers('Kitchen'), troubles()]).toEqual([[2], []]);

  // The second round sends nothing after the new roll and calls no retry, so the trouble has to
  // end by itself. The third paper is the tart.
  await counter.setMood('Kitchen', 'no-paper');
  await counter.manager.printOrderItemsFromTags(await counter.order(['Lemon Tart']));
  await counter.setMood('Kitchen', 'ready');
  await new Promise(resolve => setTimeout(resolve, 40_000));
  expect([await papers('Kitchen'), troubles()]).toEqual([[3], []]);
});

test.each(['slow', 'holds-line'] as const)('documents for a %s printer follow each other', async mood => {
  await counter.setMood('Counter', mood);
  const { manager } = counter;
  const printer = (await manager.getBluetoothDevice())!;
  // Two hundred repeats make each document long enough for pieces of another to get in between if
  // they were sent at the same time.
  const document = (text: string) => [manager.PrinterCommand.INIT, ...Array(200).fill(manager.drawText(text))];
  await Promise.all(['one ', 'two ', 'three '].map(text => manager.print(printer, document(text))));
  const texts = (await counter.paper('Counter')).map(paper => paper.replaceAll('\n', ''));
  // The first 200th of a text, repeated 200 times, has to give the whole: 'one ' makes 800
  // characters, and 800 / 200 = 4 gives 'one ' back. A foreign piece anywhere breaks the match.
  expect(texts.map(text => text === text.slice(0, text.length / 200).repeat(200))).toEqual([true, true, true]);
  // The three prints were started together, so this also holds them to the order in which they
  // were asked for.
  expect(texts.map(text => text.slice(0, 3))).toEqual(['one', 'two', 'thr']);
  expect(troubles()).toEqual([]);
});

test('the kitchen hears of changes and of the end of an order, not of one it never knew', async () => {
  const order = await counter.order(['Butter Croissant', 'Avocado Toast']);
  await counter.manager.printOrderItemsFromTags(order);
  // Saved without printing, so the kitchen does not hear of this step by itself. The next ticket
  // has to compare with the last one printed, [1, 1], and not with the last one saved.
  await counter.change(order, [1, 2]);
  await counter.manager.printOrderItemsFromTags(await counter.change(order, [0, 2]));
  await counter.cancel(order);
  await counter.manager.printOrderItemsFromTags(order);
  const [, change, end] = await counter.paper('Kitchen');
  // From [1, 1] to [0, 2]: the toast appears with its old quantity and the croissant under REMOVE.
  // The final dash begins the line after the list, so no other dish can follow.
  expect(change).toMatch(/CHANGED\n2 Avocado Toast \(was 1\)\nREMOVE\n1 Butter Croissant\n-/);
  // Only the toast is taken back, with 2, as the croissant was already removed. The s flag lets
  // the dot run across lines.
  expect(end).toMatch(/CANCELED.*REMOVE\n2 Avocado Toast/s);

  const unknown = await counter.order(['Butter Croissant']);
  await counter.cancel(unknown);
  // No ticket was printed for this order before it was canceled, so there is nothing to take back
  // and the count stays at 3.
  await counter.manager.printOrderItemsFromTags(unknown);
  expect(await papers('Kitchen')).toEqual([3]);
});

test('a canceled dish is not cooked, though the till that saved it still holds its ticket', async () => {
  await counter.setMood('Kitchen', 'off');
  const [tart, toast] = [await counter.order(['Lemon Tart']), await counter.order(['Avocado Toast'])];
  for (const order of [tart, toast]) await counter.manager.printOrderItemsFromTags(order);
  // Neither this nor the change below is followed by a print, so the outbox still holds the two
  // tickets as they were first made.
  await counter.cancel(tart);
  await counter.change(toast, [2]);
  await counter.setMood('Kitchen', 'ready');
  await counter.outbox.retry(counter.outbox.getTroubles()[0]);
  // The retry has to go by the orders as they are now: nothing for the canceled tart, and 2 toasts
  // where the waiting ticket said 1.
  expect(await counter.paper('Kitchen')).toEqual([expect.stringContaining('\n2 Avocado Toast\n')]);
  expect(troubles()).toEqual([]);
});

test('a receipt that is printed again sends nothing anew to a kitchen that had its ticket without a network', async () => {
  const { manager } = counter;
  const paid = await counter.payInCash(await counter.order(['Butter Croissant']));
  // The sale as it is without a network: no id from the server and no tickets noted with the
  // order.
  const sold = paid.copyWith({ id: null, kitchenTickets: null });
  // Without an id, this value is what ties the two prints below to the same order, so both must be
  // given the same one.
  const kitchenTickets = manager.ticketsHere(sold);
  for (const _ of [1, 2]) await manager.printOrderItemsFromTags(sold.copyWith({ kitchenTickets }));
  // Links what was printed without an id to the order as the server knows it. Without this step
  // the fetched order would look new to the kitchen.
  await manager.joinKitchen(kitchenTickets, paid.id);
  counter = await box.restart();
  // The order now comes from the server and the till has restarted, so nothing held in memory can
  // prevent a second ticket.
  await counter.manager.printOrder(await counter.client.retrieveOrder(counter.app.getUser()!.id, paid.id));
  expect(await papers('Counter', 'Kitchen')).toEqual([1, 1]);
});

test('the kitchen hears once which dishes have been given back', async () => {
  const order = await counter.order(['Butter Croissant', 'Avocado Toast'], {}, 'completed');
  await counter.manager.printOrderItemsFromTags(order);
  const paid = await counter.payInCash(order);
  const { businessId } = counter.app.getOwner()!;
  const [croissant] = paid.products!;
  const items = [{ productId: croissant.id!, quantity: 1, inventoryType: 'return' as const }];
  await counter.client.createOrderRefund(null, businessId, paid.id, items, []);
  // Fetched again, because `paid` was read before the refund and knows nothing of it.
  const refunded = await counter.client.retrieveOrder(counter.app.getUser()!.id, paid.id);
  for (const _ of [1, 2]) await counter.manager.printOrderItemsFromTags(refunded);
  const tickets = await counter.paper('Kitchen');
  expect(tickets).toHaveLength(2);
  // The ticket names what falls away and also what stays, so that the kitchen does not take the
  // whole order for canceled. The second call of the loop adds no paper.
  expect(tickets[1]).toMatch(/REMOVE\n1 Butter Croissant\nAS BEFORE\n1 Avocado Toast/);
});

describe('for other devices', () => {
  // The parts are base64 and form one document, which reads 'Hi' on paper.
  const payload = JSON.stringify({ data: ['G0A=', 'SGk=', 'Cg=='] });

  test('a request is printed, or its sender hears that it was not', async () => {
    await counter.manager.printFromPayload(payload);
    expect(await counter.paper('Counter')).toEqual(['Hi']);
    await counter.setMood('Counter', 'off');
    // The failure goes to the caller and leaves no trouble here. If this device kept the document
    // as well, it could come out in both places.
    await expect(counter.manager.printFromPayload(payload)).rejects.toThrow('ECONNREFUSED');
    expect(troubles()).toEqual([]);
  });

  test('what is no document is refused', async () => {
    // In turn: no data at all, no object, a part that is no string, and a string that is not
    // base64.
    for (const text of ['{}', 'null', '{"data":[1]}', '{"data":["?"]}'])
      await expect(counter.manager.printFromPayload(text)).rejects.toThrow('Invalid remote print payload');
  });

  test('only what the server refuses has surely not been printed', async () => {
    const { manager, client } = counter;
    // The id only makes two different printers, so that their troubles stay apart. The document
    // itself is empty.
    const ask = (id: number) =>
      manager.print(new Printer().deserialize({ type: 'payment-device', reference: `PD:${id}` }), []);
    await expect(ask(1)).rejects.toThrow();
    // After a timeout the request may have arrived all the same, so this one ends as 'unsure',
    // while the refusal above is a clear 'none'.
    jest.spyOn(client, 'printPaymentDevice').mockRejectedValueOnce(new Error('timeout'));
    await expect(ask(2)).rejects.toThrow('timeout');
    expect(troubles().map(([, paper]) => paper)).toEqual(['none', 'unsure']);
  });

  test('a request never travels on from a device that prints elsewhere itself', async () => {
    // This device now has another device as its printer. Passing the request on could send it
    // round between devices, so it is refused.
    await counter.keep('PRINTER_INFORMATION', JSON.stringify({ id: 1, type: 'proxy-device', reference: 'PX:7' }));
    await expect(counter.manager.printFromPayload(payload)).rejects.toThrow('requires a local physical printer');
    // A type that is not known counts as having no printer at all, which gives a different message
    // from the one above.
    await counter.keep('PRINTER_INFORMATION', JSON.stringify({ id: 1, type: 'fax' }));
    await expect(counter.manager.printFromPayload(payload)).rejects.toThrow('No local printer is configured');
  });
});

test('a document for a printer that this device cannot reach waits, and says so', async () => {
  const { manager } = counter;
  for (const [name, type, reference] of [
    ['Deli', 'network', 'fe80::1:9100'],
    ['Grill', 'serial-printer', 'USB:7'],
  ])
    await manager.print(new Printer().deserialize({ name, type, reference }), await counter.testPage());
  // Both calls resolve instead of throwing. Nothing was sent to either printer, so the documents
  // wait as 'none' and can be printed later without a duplicate.
  expect(troubles()).toEqual([
    ['Deli', 'none', 1],
    ['Grill', 'none', 1],
  ]);
});

describe('the kitchen hears everything once', () => {
  test('from whichever device', async () => {
    const order = await counter.order(['Butter Croissant']);
    await counter.manager.printOrderItemsFromTags(order);

    // A second device that shares the first one's server but none of its memory. keepPaper leaves
    // the earlier tickets in place, so the counts below include what the first device printed.
    const other = await box.startNew({ keepPaper: true });
    await other.manager.printOrderItemsFromTags(await other.client.retrieveOrder(other.app.getUser()!.id, order.id));
    await other.manager.printOrderItemsFromTags(order); // as the first device still has it
    // The two calls above, with the fetched order and with the older object, add nothing to the
    // first device's ticket.
    expect(await other.paper('Kitchen')).toHaveLength(1);
    await other.cancel(order);
    await other.manager.printOrderItemsFromTags(order);
    const [, end] = await other.paper('Kitchen');
    // This device has never printed the order itself, yet it can name the dish to take back, so
    // what the kitchen knows cannot lie with the first device alone.
    expect(end).toMatch(/CANCELED.*REMOVE\n1 Butter Croissant/s);
  });

  test('from another device, when the one that saved it has gone while the printer was off', async () => {
    await counter.setMood('Kitchen', 'off');
    const order = await counter.order(['Butter Croissant']);
    await counter.manager.printOrderItemsFromTags(order);
    const other = await box.startNew({ keepPaper: true });
    await other.choose('Counter');
    await other.setMood('Kitchen', 'ready');
    // The ticket still waits on the first device, which takes no further part. The sale on this
    // one has to bring it out, and as a new dish rather than a change.
    await other.manager.printOrder(await other.payInCash(order));
    expect(await other.paper('Kitchen')).toEqual([expect.stringContaining('\n1 Butter Croissant\n')]);
  });

  test('and in its order, when steps follow each other quickly', async () => {
    const { manager } = counter;
    await counter.setMood('Kitchen', 'slow');
    const order = await counter.order(['Butter Croissant']);
    // Not awaited: on the slow printer the ticket for 1 is still under way when the changes to 2
    // and 5 are sent.
    const first = manager.printOrderItemsFromTags(order);
    for (const quantity of [2, 5]) await manager.printOrderItemsFromTags(await counter.change(order, [quantity]));
    await first;
    // Looks up to 60 times, 50 ms apart, so about 3 seconds at most, and stops as soon as the
    // second ticket is there.
    for (let turn = 0; turn < 60 && (await papers('Kitchen'))[0] < 2; turn++)
      await new Promise(resolve => setTimeout(resolve, 50));
    // The step to 2 was overtaken while the printer was busy. One ticket covers both changes and
    // compares with 1, the last quantity on paper.
    expect(await counter.paper('Kitchen')).toEqual([
      expect.stringContaining('\n1 Butter Croissant\n'),
      expect.stringContaining('\n5 Butter Croissant (was 1)\n'),
    ]);
  });

  test('the note of the order, too, and when it comes later', async () => {
    const { manager } = counter;
    const order = await counter.order(['Butter Croissant'], { notes: 'Table by the window' });
    await manager.printOrderItemsFromTags(order);
    // No quantities are given, so the note is the only change, and it has to be enough for a new
    // ticket.
    await manager.printOrderItemsFromTags(await counter.change(order, [], { notes: 'NUT ALLERGY' }));
    const [first, news] = await counter.paper('Kitchen');
    // The note stands above the line that opens the list of dishes, on the first ticket as well.
    expect(first).toMatch(/Table by the window\n-+\n1 Butter Croissant/);
    expect(news).toMatch(/CHANGED\nNUT ALLERGY\n/);
  });

  test('where the guests sit by now', async () => {
    const { manager, client, app } = counter;
    const businessId = app.getBusiness()!.id!;
    const [first, second] = ['4', '8'].map(label =>
      box.records.insert('tables', `businesses/${businessId}`, { label, status: 'available' }),
    );
    const party = await client.openTableSession(null, businessId, first.id, 2, null);
    const order = await counter.order(['Butter Croissant'], { restaurantTableSessionId: party.id });
    await manager.printOrderItemsFromTags(order);
    await client.transferTableSession(null, businessId, party.id, second.id);
    // The order object is the one from before the transfer, so the new table has to be looked up.
    // The second call finds the kitchen already told and prints nothing.
    for (const _ of [1, 2]) await manager.printOrderItemsFromTags(order);
    const [, moved, ...others] = await counter.paper('Kitchen');
    expect(moved).toMatch(/TABLE CHANGED: NOW 8\n[\s\S]*AS BEFORE\n1 Butter Croissant/);
    expect(others).toEqual([]);
  });

  test('and for when, if that is later', async () => {
    // Months count from 0, so this is 4 May 2090 at noon: far enough ahead to be later than now.
    const noon = new Date(2090, 4, 4, 12);
    const items = [{ index: 0, status: 'pending', fulfilledQuantity: 0, expectedCompletionAt: noon.toISOString() }];
    const order = await counter.order(['Butter Croissant'], { type: 'take-out', fulfillmentSetup: { items } });
    await counter.manager.printOrderItemsFromTags(order);
    const [ticket] = await counter.paper('Kitchen');
    expect(ticket).toContain(`FOR ${formatPrintDate(noon)}`);
  });

  test('even when the cloud cannot be asked', async () => {
    const { manager, client } = counter;
    const order = await counter.order(['Butter Croissant']);
    // Both requests about kitchen tickets fail, so the device has only its own knowledge to
    // prevent a second ticket.
    for (const name of ['takeKitchenTickets', 'settleKitchenTicket'] as const)
      jest.spyOn(client, name).mockRejectedValue(new Error('timeout'));
    for (const _ of [1, 2]) await manager.printOrderItemsFromTags(order);
    expect(await papers('Kitchen')).toEqual([1]);

    // After a restart the memory is gone as well, so what was printed must also be stored on the
    // device.
    counter = await box.restart();
    await counter.manager.printOrderItemsFromTags(order);
    expect(await papers('Kitchen')).toEqual([1]);
  });
});
