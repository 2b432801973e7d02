/** @jest-environment node */
import '@cloud/testPage';

import { openTestShop } from '@/features/draft/testing';

let shop: Awaited<ReturnType<typeof openTestShop>>;
/**
 * Only the type is named here; the module itself is loaded once the shop is open.
 */
let sale: typeof import('./saleLines');
beforeAll(async () => {
  shop = await openTestShop();
  sale = await import('./saleLines');
});
afterAll(() => shop.close());

/**
 * One mock serves several tests, so the expectations look for a call with the right arguments and
 * not for a number of calls.
 */
const present = jest.fn();
const editor = { present } as never;

it('edits the appointment that was just added, and not an equal one from before', () => {
  const { orders, business, user, line } = shop;
  // Makes applyCart take its 'assigned' branch, where services become appointments. The business
  // is shared by all tests here, so the flag is put back at the end.
  business.entityOption!.assignationRequired = true;
  orders.initializeForSale(user, business);
  const tasting = line('Coffee Tasting', { orderReference: 'cart line' });
  sale.applyCart([tasting]);
  const [first] = orders.getServices();
  // The copy keeps the reference 'cart line', so the cart still has one line while the order holds
  // two appointments.
  const both = tasting.copyWith({ quantity: 2 });
  sale.applyCart([both]);
  sale.editAddedLine(both, editor);
  // The new appointment is the one whose reference differs from the first. The cart line's
  // reference could not tell them apart, which is why editAddedLine asks for the item added last.
  const added = orders.getServices().find(service => service.reference !== first.reference);
  expect(orders.getServices()).toHaveLength(2);
  expect(present).toHaveBeenCalledWith(null, added);
  business.entityOption!.assignationRequired = false;
});

it('takes the money of a walk-in at once, but not that of a visit to come', async () => {
  const { orders, business, user, line } = shop;
  const { findTeam, hasVisits, markServed } = await import('./walkIns');
  business.entityOption!.assignationRequired = true;
  orders.initializeForSale(user, business);
  sale.applyCart([line('Coffee Tasting', { quantity: 2 })]);
  const [first, second] = orders.getServices();
  // Two appointments without a professional or a later time do not count as visits.
  expect(hasVisits()).toBe(false);
  // The setters below act on the service chosen for edition, and addToOrder then puts it into the
  // order; the calls need this order.
  orders.setServiceForEdition(second);
  orders.setReservationDate(new Date(Date.now() + 86_400_000));
  orders.setCurrentServiceProfessionalUser(user);
  orders.addToOrder();
  expect(hasVisits()).toBe(true);

  orders.deleteService(second.reference);
  // Somebody other than the signed-in user, so the expectation below can only hold if markServed
  // really assigned the person it was given.
  const [colleague] = (await findTeam()).filter(({ id }) => id !== user.id);
  markServed(colleague);
  expect(orders.getServices()).toMatchObject([
    { reference: first.reference, status: 'completed', professionalUserId: colleague.id },
  ]);
  // With tomorrow's appointment deleted and the other one completed, nothing is left to come.
  expect(hasVisits()).toBe(false);
  expect((await shop.save()).services).toMatchObject([{ status: 'completed' }]);
  business.entityOption!.assignationRequired = false;
});

it('edits a product in the line that it joined', () => {
  const { orders, business, user, line } = shop;
  orders.initializeForSale(user, business);
  const cookies = line('Oat Cookie', { orderReference: 'cookies', quantity: 2 });
  sale.applyCart([cookies]);
  sale.editAddedLine(cookies, editor);
  // A product is found by its cart reference and goes in as the first argument; appointments go in
  // as the second.
  expect(present).toHaveBeenCalledWith(orders.getProductByReference('cookies'), null);
});

it('tells an order in which something was chosen from one that was only totalled anew', () => {
  const { orders, business, user, line } = shop;
  orders.initializeForSale(user, business);
  sale.applyCart([line('Latte')]);
  const order = orders.getOrder()!;
  const opened = sale.writeChoices(order);
  // Subtotal, tax, total and tax details are left out of the written text, so new figures alone
  // give exactly the same string.
  expect(sale.writeChoices(order.copyWith({ subtotal: 9, tax: 1, total: 10, taxDetails: [] }))).toBe(opened);
  const [latte] = order.products!;
  // A note and a quantity are tried separately, since either alone must make the text differ.
  for (const change of [{ notes: 'By the window' }, { products: [latte.copyWith({ quantity: 2 })] }])
    expect(sale.writeChoices(order.copyWith(change))).not.toBe(opened);
});
