/*
 * Tests expenses by sending requests to a test server: what they do to stock and cost, how they
 * are paid, what the insights tell, and how a bill in a PDF becomes a draft. Every test gets a new
 * server and calls openOffice for a supplier, a warehouse and an item with stock. Within a test
 * the steps build on each other, so an expected figure often depends on the requests before it.
 */
import { writePdf } from '../pdf';
import { openTestRest } from '../rest/testing';

type Fields = Record<string, any>;

/**
 * Replaced before each test, so it must be read inside a test or a helper called from one, not
 * while the file loads.
 */
let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeEach(async () => {
  rest = await openTestRest();
});
afterEach(() => rest.store.close());

/**
 * The amount is the price of one unit: line(10, { quantity: 6 }) comes to 60.
 */
const line = (amount: number, more: Fields = {}) => ({ title: 'Beans', quantity: 1, amount, taxDetails: [], ...more });

function openOffice() {
  const { ask, send, owner, member, records } = rest;
  const elena = member('Elena');
  const supplier = records.insert('suppliers', owner, { name: 'Acme Roasters', taxId: '84-1122334' });
  const cellar = records.insert('warehouses', owner, { name: 'Cellar' });
  const path = `v1/${owner}/expenses`;
  // Stock is kept in kilograms while one unit bought is 500 g, so a price of 10 per unit is a cost
  // of 20 per kilogram. With the method "last", the newest purchase sets the cost.
  const beans = records.update(records.list('items', owner, { name: 'Latte' })[0], {
    ...{ allowedStock: true, measure: 'weight', units: 'kilogram', baseEquivalent: 500, costBaseMethod: 'last' },
  });
  return {
    elena,
    supplier,
    cellar,
    beans,
    // The extra fields come last, so a test can replace the status "open" by "draft".
    create: (items: Fields[], more: Fields = {}) =>
      ask(elena, 'POST', path, { supplierId: supplier.id, expenseStatus: 'open', items, ...more }),
    // Gives the body of the answer; send gives the answer with its status, which the tests need
    // where a request is to be refused.
    ask: (method: string, rest: string, body?: object) => ask(elena, method, `${path}/${rest}`, body),
    send: (method: string, rest: string, body?: object) => send(elena, method, `${path}/${rest}`, body),
    // An item that has never moved has no stock record, which counts as 0.
    stock: () => records.list('stocks', owner, { itemId: beans.id })[0]?.quantity ?? 0,
    cost: () => records.get('items', beans.id)!.cost,
  };
}

test('goods arrive once, a correction moves the difference, and what is called off goes back', async () => {
  const { beans, cellar, create, ask, send, stock, cost } = openOffice();
  const bought = { itemId: beans.id, lineKey: 'beans', warehouseId: cellar.id, trackInventory: true };
  const draft = await create([line(10, { ...bought, quantity: 6 })], { expenseStatus: 'draft' });
  expect(stock()).toBe(0);
  await ask('PUT', `${draft.id}/status`, { expenseStatus: 'open' });
  // Opening it a second time must leave the stock at 3, not bring it to 6.
  await ask('PUT', `${draft.id}/status`, { expenseStatus: 'open' });
  // Six bags of 500 g for 60.
  expect([stock(), cost()]).toEqual([3, 20]);
  // Four units of 500 g are 2 kg, and 9 per unit is 18 per kilogram. The stock falls from 3 to 2;
  // adding the corrected line as a new purchase would give 5.
  await ask('PUT', `${draft.id}`, { items: [line(9, { ...bought, quantity: 4 })], expenseStatus: 'open' });
  expect([stock(), cost()]).toEqual([2, 18]);
  // The stock document belongs to the expense, so deleting it alone is refused; otherwise the two
  // would disagree.
  const [document] = rest.records.list('inventories', rest.owner, { expenseId: draft.id });
  expect(await rest.send(rest.member('Elena'), 'DELETE', `v1/${rest.owner}/inventories/${document.id}`)).toMatchObject({
    status: 409,
  });
  // Canceling takes the remaining 2 kg out again, and after that the lines can no longer be
  // changed.
  await ask('PUT', `${draft.id}/status`, { expenseStatus: 'canceled' });
  expect(stock()).toBe(0);
  expect(await send('PUT', `${draft.id}`, { items: [line(1)] })).toMatchObject({ status: 409 });
});

test('what was typed becomes one product, which no till sells before it has a price', async () => {
  const { cellar, create, ask } = openOffice();
  const { records, owner } = rest;
  const itemCategoryId = records.list('item-categories', owner)[0].id;
  const typed = { title: 'Oat flour', lineKey: 'oat', addToInventory: true, trackInventory: true, itemCategoryId };
  const items = [line(4, { ...typed, warehouseId: cellar.id, quantity: 5 })];
  const { id } = await create(items);
  // A screen that has not heard of it sends the line as it was.
  await ask('PUT', `${id}`, { items, expenseStatus: 'open' });
  // An expected array must also match in length, so this fails if saving the same line twice made
  // two products.
  const products = records.list('items', owner, { name: 'Oat flour' });
  expect(products).toMatchObject([{ allowedPos: false, allowedStock: true, cost: 4 }]);
  // The stock is 5 after both requests, not 10.
  expect(records.list('stocks', owner, { itemId: products[0].id })).toMatchObject([{ quantity: 5 }]);
});

test('a bill is corrected although one of its items was deleted', async () => {
  const { elena, beans, cellar, create, ask } = openOffice();
  const bought = { itemId: beans.id, lineKey: 'beans', warehouseId: cellar.id, trackInventory: true };
  const { id, items } = await create([line(10, bought)]);
  // The correction below still sends the id of the deleted item. The line has to survive by its
  // title, with itemId null and its amount unchanged.
  await rest.ask(elena, 'DELETE', `v1/${rest.owner}/items/${beans.id}`);
  const corrected = await ask('PUT', `${id}`, { items, notes: 'Came late', expenseStatus: 'open' });
  expect(corrected).toMatchObject({ notes: 'Came late', total: 10, items: [{ title: 'Beans', itemId: null }] });
});

test('it is paid in parts and never too much', async () => {
  const { create, ask, send } = openOffice();
  const { id, sequence } = await create([line(80)]);
  expect(sequence).toBeTruthy();
  // No financial account is set up in this test, and the first payment is expected to be kept with
  // null in place of the 7.
  const pay = (amount: number) => ({ amount, paymentType: 'cash', paymentDate: '2026-03-01', financialAccountId: 7 });
  expect(await ask('POST', `${id}/payment`, pay(30))).toMatchObject({ paid: 30, paymentStatus: 'partial' });
  // After 30 of 80, 50 are left to pay: 0 pays nothing, and 50.02 is too much.
  for (const amount of [0, 50.02])
    expect(await send('POST', `${id}/payment`, pay(amount))).not.toMatchObject({ status: 200 });
  // A total of 20 would be less than the 30 already paid. Canceling is refused as well while there
  // is a payment.
  expect(await send('PUT', `${id}`, { items: [line(20)] })).toMatchObject({ status: 409 });
  expect(await send('PUT', `${id}/status`, { expenseStatus: 'canceled' })).toMatchObject({ status: 409 });
  // Exactly the rest brings paid to 80, which also moves the expense itself to "paid".
  const paid = await ask('POST', `${id}/payment`, pay(50));
  expect(paid).toMatchObject({ paid: 80, paymentStatus: 'completed', expenseStatus: 'paid' });
  expect(paid.transactions).toMatchObject([
    { id: 1, financialAccountId: null },
    { id: 2, paymentDate: '2026-03-01' },
  ]);
});

test('spending is told by kind and by month, and what is owed for too long by supplier', async () => {
  const { elena, supplier, create, ask } = openOffice();
  const today = new Date().toISOString().slice(0, 10);
  // Due long ago but invoiced today, so it counts both as overdue and as spent this month. After
  // the payment of 40, 60 of it are still owed.
  const { id } = await create([line(100)], { type: 'supplies', dueDate: '2020-01-01', invoiceDate: today });
  await ask('POST', `${id}/payment`, { amount: 40, paymentType: 'card' });
  // Has no due date: its 900 are part of the 960 owed in total, but not of the 60 at risk.
  await create([line(900)], { type: 'rent' });
  // The draft must appear in no figure; if it did, the total would be 1007 and the supplier would
  // have three expenses.
  await create([line(7)], { expenseStatus: 'draft' });
  const told = await rest.ask(elena, 'GET', `v1/${rest.owner}/suppliers/insights`);
  expect(told).toMatchObject({
    ...{ supplierCount: 1, totalSpent: 1000, totalOwed: 960, spentThisMonth: 1000, owedThisMonth: 60 },
    spendByType: [
      { type: 'rent', total: 900, count: 1 },
      { type: 'supplies', total: 100, count: 1 },
    ],
    topSuppliers: [{ supplierId: supplier.id, name: 'Acme Roasters', totalSpent: 1000, expenseCount: 2 }],
    atRiskSuppliers: [{ totalOwed: 60 }],
  });
  // Twelve months are told, the present one last.
  expect(told.monthlySpend).toHaveLength(12);
  expect(told.monthlySpend.at(-1)).toMatchObject({ period: today.slice(0, 7), total: 1000 });
});

/**
 * Writes each text into a real PDF and uploads it as a form, so the reader has to find lines and
 * columns by itself. The texts keep two spaces between columns.
 */
const readBill = async (elena: ReturnType<typeof openOffice>['elena'], texts: string[]) => {
  const body = new FormData();
  const pdf = Buffer.from(writePdf(texts.map(text => ({ text }))));
  body.append('file', new File([pdf], 'bill.pdf', { type: 'application/pdf' }));
  return rest.ask(elena, 'POST', `v1/${rest.owner}/expenses/from-file`, body);
};

test.each([
  ['the barcode that somebody has scanned into another field', { sku: '4006381333931' }, '4006381333931  Bohnen'],
  ['a name with its unit written together', { name: 'House Beans 2 lb' }, 'X-1  HOUSE BEANS 2LB'],
  ['a name without its small words', { name: 'Bolsa de café en grano' }, 'X-1  Bolsa cafe grano'],
  ['a name whose letters a photo confuses', { name: 'House Beans lb 10 oz' }, 'X-1  House Beans Ib 1O 07'],
])('goods on a bill are found by %s', async (_, known, written) => {
  const { elena, beans } = openOffice();
  rest.records.update(beans, known);
  const bill = await readBill(elena, ['Code  Description  Quantity  Price  Amount', `${written}  6  10.00  60.00`]);
  expect(bill.items).toMatchObject([{ itemId: beans.id }]);
});

test('each line of a bill has its own tax, and a paper without them is met to the cent', async () => {
  const { elena } = openOffice();
  // 18 % of the beer's 400 is 72, which is the whole tax of the bill; the rice has none.
  const itbis = { name: 'ITBIS', rate: 0.18, category: 'tax' };
  const { id } = rest.records.insert('taxes', rest.owner, itbis);
  const end = ['Subtotal 730.00', 'ITBIS 72.00', 'Total 802.00'];
  // What a line comes to stands there without its tax, or with it.
  for (const beer of ['400.00', '472.00']) {
    // The beer is printed as 400.00 or as 472.00 with its tax inside, and both must be read as 400
    // before tax.
    const own = await readBill(elena, [
      'Cant.  Descripcion  Precio  ITBIS  Importe',
      `4  Cerveza  100.00  72.00  ${beer}`,
      '1  Arroz  330.00  0.00  330.00',
      ...end,
    ]);
    const items = [{ taxDetails: [{ id }], writtenTotal: 400 }, { taxDetails: [] }];
    expect(own).toMatchObject({ tax: 72, total: 802, items });
  }
  // Without a tax column nothing tells which line is taxed. 18 % of the full 730 would be 131.40,
  // yet the draft must come to the printed 72 and 802.
  const lines = ['Cant.  Descripcion  Precio  Importe', '4  Cerveza  100.00  400.00', '1  Arroz  330.00  330.00'];
  expect(await readBill(elena, [...lines, ...end])).toMatchObject({ tax: 72, total: 802 });
});

test('a bill is read into a draft, and what was not read stays empty', async () => {
  const { elena, supplier, cellar, beans } = openOffice();
  rest.records.update(beans, { sku: 'BEAN-1' });
  const read = (...texts: string[]) => readBill(elena, texts);
  const bill = await read(
    'Acme Roasters, 12 Wharf Street',
    'Invoice No. A-2041   03/09/2026',
    'Due 04/08/2026',
    'Code  Description  Quantity  Price  Amount',
    'BEAN-1  House beans  6  10.00  60.00',
    'X-9  Paper filters  3  2.00  8.00',
    'Subtotal 68.00',
    'Tax 6.80',
    'Total 74.80',
  );
  // The printed total of 74.80 is kept beside the calculated 72.60, so the difference stays
  // visible: 60 and 6 with 10 % tax are 66 and 6.60. Dates with slashes are read with the month
  // first.
  expect(bill).toMatchObject({
    ...{ expenseStatus: 'draft', supplierId: supplier.id, supplierBillNumber: 'A-2041', writtenTotal: 74.8 },
    ...{ invoiceDate: '2026-03-09', dueDate: '2026-04-08', total: 72.6 },
  });
  // The 6 at 10.00 on paper become 12 at 5, which is the same 60. For the filters, 3 at 2.00 make
  // 6 although 8.00 is printed; the printed figure is kept as writtenTotal and the total is worked
  // out from 6.
  expect(bill.items).toMatchObject([
    { itemId: beans.id, quantity: 12, amount: 5, writtenTotal: 60, warehouseId: cellar.id, trackInventory: true },
    { itemId: null, title: 'Paper filters', quantity: 3, amount: 2, writtenTotal: 8, total: 6.6 },
  ]);
  // One bill for two delivery notes adds nothing to the stock again, but goods without a note are added.
  const came = { itemId: beans.id, warehouseId: cellar.id, type: 'in', quantity: 6 };
  // Two notes of 6 bring the 12 that the preview below reports as arrived.
  for (const reference of ['N-7', 'N-8']) {
    const note = { type: 'purchase', reference, inventoryMovements: [{ ...came, reference }] };
    await rest.ask(elena, 'POST', `v1/${rest.owner}/inventories`, note);
  }
  const typed = { items: [{ title: 'Beans', itemId: beans.id, quantity: 12, amount: 5 }] };
  const arrived = async () =>
    (await rest.ask(elena, 'POST', `v1/${rest.owner}/expenses/preview-totals`, typed)).arrived;
  const again = () => read('Code  Description  Quantity  Price  Amount', 'BEAN-1  House beans  12  10.00  120.00');
  expect(await arrived()).toMatchObject([{ itemId: beans.id, quantity: 12 }]);
  // The first bill uses up both notes, names them and leaves the stock alone. Nothing is left as
  // arrived after that, so the same bill read once more has to bring its own goods.
  const noted = { notes: expect.stringContaining('N-7, N-8'), items: [{ trackInventory: false }] };
  expect(await again()).toMatchObject(noted);
  expect(await arrived()).toEqual([]);
  expect(await again()).toMatchObject({ items: [{ trackInventory: true }] });
  // A paper without anything to recognize still gives a draft, with null and an empty list instead
  // of guesses.
  expect(await read('A note without figures')).toMatchObject({
    ...{ supplierId: null, supplierBillNumber: null, invoiceDate: null, writtenTotal: null, items: [] },
  });
});
