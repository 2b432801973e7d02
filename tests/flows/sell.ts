import type { Device } from './Device';
import type { House } from './House';

export const payment = (name: string) => `service-payment-action-${name}`;

/** Goes on from the cart to its payment, and tells the order. */
export async function checkOut(till: Device): Promise<number> {
  const saved = till.page.waitForResponse(one => /\/orders\?hydrate/.test(one.url()));
  await till.press('order-sale-control-15');
  return (await (await saved).json()).id;
}

/** Sells one thing, bread for $9.18, up to its payment. */
export async function sell(till: Device, name = 'Sourdough Loaf') {
  await till.press('home-sale');
  await till.pick(name);
  return checkOut(till);
}

/** Sells bread and hands its payment to the other device. */
export async function handOver(till: Device, name: string) {
  const orderId = await sell(till);
  await till.page.getByText(name).filter({ visible: true }).first().click();
  await till.sees(`Being paid at ${name}`);
  return orderId;
}

/** What was paid for an order, as the cloud keeps it. */
export const paymentsOf = async (house: House, orderId: number) =>
  (await house.ask('Elena', 'GET', 'ORDER_TRANSACTIONS', { userId: 'me', orderId })).transactions.map(
    ({ amount }: { amount: number }) => amount,
  );
