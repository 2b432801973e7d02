import { flow } from './harness';
import { openDisplay, openTillAt } from './openDisplay';
import { payment, sell } from './sell';

for (const connection of ['local-wifi', 'internet'] as const)
  flow(`A customer reads along while her order is taken (${connection})`, async house => {
    const { display, till } = await openDisplay(house, `Window ${connection}`, connection);
    await till.start();
    await till.press('home-sale');
    await till.pick('Sourdough Loaf');
    await display.at('customer-display-line').getByText('Sourdough Loaf').waitFor();
    await display.at('customer-display-total').getByText('$9.18').waitFor();
    await till.pick('Butter Croissant');
    await display.at('customer-display-line').getByText('Butter Croissant').waitFor();
    // It is still there after a restart, and goes with the customer.
    await display.start();
    await display.at('customer-display-line').getByText('Butter Croissant').waitFor();
    await till.press('order-sale-control-15');
    // She reads what she gets back, until the cashier goes on.
    await till.press(payment('cash-1'));
    const change = await till.at('action-result-figure').innerText();
    await display.at('customer-display-thanks').getByText(change).waitFor();
    await till.press('action-result-close');
    await display.at('customer-display-main-device').waitFor();
    // An order that a colleague cancels while it is being paid leaves the display, too.
    await till.start();
    const orderId = await sell(till);
    await till.at(payment('cash-exact')).waitFor();
    await display.at('customer-display-line').waitFor();
    await house.ask('Elena', 'PUT', 'ORDER_CANCELED', { userId: 'me', orderId }, {});
    await till.press(payment('cash-exact'));
    await till.press('dialog-positive');
    await display.at('customer-display-main-device').waitFor();
    // And so does what was being sold when the till was switched off.
    await till.press('home-sale');
    await till.pick('Sourdough Loaf');
    await display.at('customer-display-line').waitFor();
    await till.start();
    await display.at('customer-display-main-device').waitFor();
  });

for (const connection of ['local-wifi', 'internet'] as const)
  flow(`Two tills share a display, and neither hides the order of the other (${connection})`, async house => {
    const name = `Island ${connection}`;
    const { display, till } = await openDisplay(house, name, connection);
    const other = await openTillAt(house, name);
    const reads = (item: string) => display.at('customer-display-line').getByText(item).waitFor();
    for (const one of [till, other]) await one.start();
    await till.press('home-sale');
    await till.pick('Sourdough Loaf');
    await reads('Sourdough Loaf');
    await other.press('home-sale');
    await other.pick('Butter Croissant');
    await reads('Butter Croissant');
    // What was touched last is to be seen, until its customer has paid.
    await other.press('order-sale-control-15');
    await other.press(payment('cash-exact'));
    await other.press('action-result-close');
    await reads('Sourdough Loaf');
    await till.press('order-sale-control-15');
    await till.press(payment('cash-exact'));
    await till.press('action-result-close');
    await display.at('customer-display-main-device').waitFor();
  });
