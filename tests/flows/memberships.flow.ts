/*
 * Follows the memberships of a car wash through joining, washing, pausing, sharing, taking over
 * from elsewhere and changing plans. Several flows open more than one device on the same data, and
 * one of them then has to show what another has done. The prices tie the flows together: a wash of
 * $26.00 costs $27.56 with 6% tax, a Wash Club month of $39.00 costs $41.34, and the club takes
 * either 100% or 25% off a wash. The waits for those totals are the checks, since a figure that
 * does not appear makes its flow fail.
 */
import type { Device } from './Device';
import { flow } from './harness';

/**
 * Common start of the test ids on one member's summary; the flows append the button or field, as
 * in `-menu` or `-amount`.
 */
const MEMBER = 'subscription-subscriber-summary';

/** The steps of somebody at the till of the car wash. */
const at = (device: Device) => ({
  add: (name: string) => device.pick(name),
  // Returns once the total contains the text. A plain read could still see the former total just
  // after an item was added.
  async costs(total: string) {
    await device.at('order-sale-total-amount').filter({ hasText: total }).waitFor();
  },
  // Expects the sale on the screen already, and ends with the press that closes the result, so the
  // caller goes on with the payment behind it.
  async pay() {
    await device.press('order-sale-control-15');
    await device.press('service-payment-action-cash-1');
    await device.press('action-result-button');
  },
});

flow('a customer joins at the counter, washes within her membership, and pays less beyond it', async house => {
  const tablet = await house.open({ as: 'Denise', on: 'tablet' });
  const till = at(tablet);
  await tablet.show('order_sale');
  await till.add('The Works');
  await till.costs('$27.56');

  // She would rather have it all month. The first one and the wash go on one receipt.
  await tablet.press('order-sale-menu');
  await tablet.role('button', 'Sell a membership').click();
  await tablet.press('subscription-operator-create-customer');
  await tablet.type('order-customer-search-input', 'Gwen');
  await tablet.at('order-customer-customer').filter({ hasText: 'Gwen' }).click();
  await tablet.press('subscription-operator-create-subscription');
  await tablet.page.getByText('Wash Club · $39.00').filter({ visible: true }).click();
  await tablet.at('subscription-operator-create-total').filter({ hasText: '$41.34' }).waitFor();
  await tablet.press('subscription-operator-create-save');
  await tablet.sees('Wash Club −100%');
  // The wash is still in the sale, but at −100%, so the total is the fee alone and not $41.34 plus
  // $27.56.
  await till.costs('$41.34');
  await till.pay();

  // She comes back the same day. No camera reads her plate.
  await tablet.press('order-sale-type-plate');
  // Typed in lower case; the plate still has to lead to her membership.
  await tablet.type('plate-input', 'vadk2073');
  await tablet.press('plate-confirm');
  await tablet.sees('3 × The Works');
  await till.add('The Works');
  await tablet.sees('Wash Club −25%');
  // The free wash of the day is used up, so this one gets 25% off: $26.00 becomes $19.50, and
  // $20.67 with tax.
  await till.costs('$20.67');
  // She may want another one for her second car.
  await tablet.press('order-sale-menu');
  await tablet.role('button', 'Sell a membership').waitFor();
  await tablet.press('order-sale-options-handle');

  await tablet.press('order-sale-membership');
  await tablet.press(`${MEMBER}-menu`);
  await tablet.page.getByText('End the membership').filter({ visible: true }).click();
  await tablet.press('dialog-positive');
  await tablet.at('order-sale-customer').waitFor();
  await tablet.show('subscription_subscriber_list');
  await tablet.sees('Ends with this period 1');
});

flow('a till says what a wash costs when a colleague has paused the membership meanwhile', async house => {
  const till = await house.open({ as: 'Denise', on: 'tablet' });
  await till.show('order_sale');
  await till.press('order-sale-customer');
  await till.type('order-customer-search-input', 'Nadia');
  await till.at('order-customer-customer').filter({ hasText: 'Nadia' }).click();
  await till.pick('The Works');
  await till.sees('Wash Club −100%');
  // The till still holds this amount when the pause comes, and the message further down names it
  // as the old price.
  await at(till).costs('$0.00');

  // He is away, and means a day of the shop.
  const office = await house.open({ as: 'Andre', zone: 'America/Los_Angeles' });
  await office.show('subscription_subscriber_list');
  await office.role('button', /Nadia Karim/).click();
  await office.sees(/1 left today/);
  await office.press(`${MEMBER}-menu`);
  await office.role('button', 'Pause').click();
  // Goes on from the current month first, so that the 15th lies ahead whatever day the flow runs
  // on.
  await office.press(`${MEMBER}-pause-next`);
  await office.press(`${MEMBER}-pause-day-15`);
  // Only the day is fixed. The month depends on when the flow runs, so the pattern takes any two
  // digits for it.
  await office.sees(/^Paused until \d\d\/15\//);
  await office.page.getByText(/left today/).waitFor({ state: 'detached' });

  // Nobody has touched the till since it showed $0.00. The press makes the new price known, and
  // the dialog has to be accepted before the payment opens at $27.56.
  await till.press('order-sale-control-15');
  await till.sees(/It is \$27\.56 now, not \$0\.00/);
  await till.press('dialog-positive');
  await till.at('service-payment-action-cash-exact').filter({ hasText: '$27.56' }).waitFor();
});

flow('whoever says only at the payment that she is a member pays what members do', async house => {
  // No payments are passed, so the order is still unpaid when it is completed, and the payment can
  // start from its detail page.
  const { id: orderId } = await house.sell('Denise', 'Wheel & Wash');
  await house.ask('Denise', 'PUT', 'ORDER_COMPLETE', { userId: 'me', orderId });
  const till = await house.open({ as: 'Denise', on: 'tablet' });
  await till.show('order_detail', { orderId });
  await till.press('order-detail-pay');
  // $18.00 plus 6%, which is what somebody without a membership pays.
  await till.at('service-payment-action-cash-exact').filter({ hasText: '$19.08' }).waitFor();
  // Works also when a customer is chosen already, which is how the second choice below replaces
  // the first.
  const choose = async (name: string) => {
    await till.press('service-payment-action-edit');
    await till.role('button', 'Choose a customer').click();
    await till.type('customer-picker-input', name);
    await till.at('customer-picker-customer').filter({ hasText: name }).click();
  };
  // Somebody else first, whose fee is due.
  await choose('Bianca Russo');
  await till.sees('Wash Club is due, so it has been added to this order.');
  await till.press('dialog-positive');
  // $41.34 for the month that is due plus $14.31 for the wash, which is $19.08 less 25%.
  await till.at('service-payment-action-cash-exact').filter({ hasText: '$55.65' }).waitFor();
  await choose('Fiona Garrett');
  // Bianca's fee has to leave the order together with her; otherwise the amount would stay at
  // $55.65.
  await till.at('service-payment-action-cash-exact').filter({ hasText: '$14.31' }).waitFor();
});

flow(
  'a member shows her code at the till, lets a friend use her membership with another one, and takes that back',
  async house => {
    house.giveToCustomer('Clara');
    const clara = await house.open({ as: 'Clara' });
    // The id is matched by its start only. `first` keeps the click to one element, as Playwright
    // refuses to click when several match.
    await clara
      .at(/^home-customer-membership/)
      .first()
      .click();
    // Read from her screen, because the till has to recognise exactly what she is shown.
    const shown = await clara.page.getByText(/^\d{12}$/).innerText();
    const till = await house.open({ as: 'Denise', on: 'tablet' });
    await till.show('order_sale');
    await till.at('order-sale-type-plate').waitFor();
    await till.scan(shown);
    await till.at('order-sale-membership').filter({ hasText: 'Wash Club' }).waitFor();

    await clara.role('button', 'About this membership').click();
    await clara.press('membership-menu');
    await clara.role('button', 'Share with somebody').click();
    // Cuts the sharing code out of the text around it: twelve characters, digits or A to F.
    // Without a match, `exec` gives null and the flow stops here with a TypeError.
    const code = /[0-9A-F]{12}/.exec(await clara.at('membership-shared').innerText())![0];

    const tom = await house.open({ as: 'Tom' });
    await tom.openSetting('account', 'business');
    await tom.press('account-selector-account');
    // Used before he enters the code and again after his restart, so both visits reach the shop
    // the same way.
    const openShop = async () => {
      await tom.press('home-customer-search');
      await tom.type('search-explorer-input', 'tide');
      await tom.press('search-explorer-business-tidewater-car-wash');
    };
    await openShop();
    await tom.press('membership-enter');
    // Entered in lower case although it was read in capitals, so the case must not matter.
    await tom.type('membership-share-input', code.toLowerCase());
    await tom.press('membership-share-confirm');
    await tom
      .at(/^membership-use/)
      .first()
      .click();
    await tom.sees('Show this code at the counter');

    await clara.press('membership-back');
    await clara
      .at(/^home-customer-membership/)
      .first()
      .click();
    await clara.role('button', 'About this membership').click();
    await clara.at('membership-shared').filter({ hasText: 'Tom' }).click();
    await clara.press('dialog-positive');
    await clara.at('membership-shared').waitFor({ state: 'detached' });
    // Starting again makes sure that the next check does not look at a page left over from before.
    await tom.start();
    await openShop();
    // `count` does not wait, so the page has to be there first. Without this line it could return
    // 0 merely because nothing had been drawn yet.
    await tom.at('membership-enter').waitFor();
    if (await tom.at(/^membership-use/).count()) throw new Error('He still has it.');
  },
);

flow('a membership from another car wash goes on here for what others pay, taxes included', async house => {
  const tablet = await house.open({ as: 'Denise', on: 'tablet' });
  await tablet.show('subscription_recovery_manager');
  await tablet.role('button', /Helen Proctor/).click();
  await tablet.press('subscription-recovery-save');
  // $39.00 plus 6%, the same as for somebody who joins at the counter.
  await tablet.at('subscription-subscriber-summary-amount').filter({ hasText: '$41.34' }).waitFor();
});

flow('a member changes to another plan, which she pays from the day on which her own runs out', async house => {
  const office = await house.open({ as: 'Denise' });
  await office.show('subscription_subscriber_list');
  await office.role('button', /Jasmine Cole/).click();
  await office.press(`${MEMBER}-menu`);
  await office.role('button', 'Change to another membership').click();
  await office.at('subscription-operator-create-total').filter({ hasText: '$41.34' }).waitFor();
  await office.press('subscription-operator-create-save');
  await office.at(`${MEMBER}-amount`).filter({ hasText: '$41.34' }).waitFor();
  await office.press(`${MEMBER}-back`);
  // A locator is looked up anew at each use, so this one follows her rows as they change. One row
  // is expected for each of the two plans.
  const hers = office.at('subscription-subscribers-member').filter({ hasText: 'Jasmine Cole' });
  // The `s` flag lets the dot cross line breaks, since the plan and its state may stand on
  // different lines of the row.
  await hers.filter({ hasText: /Quick Pass.*Ends with this period/s }).waitFor();
  await hers.filter({ hasText: /Wash Club.*Starts on/s }).waitFor();

  // She keeps the old one only in place of the new one.
  await hers.filter({ hasText: 'Quick Pass' }).click();
  await office.press(`${MEMBER}-menu`);
  await office.role('button', 'Keep the membership').click();
  await office.sees('This membership was changed to “Wash Club”. To keep it, end the new one first.');
});

flow('a member whose fee is taken at a till while another one changes her plan pays it once', async house => {
  const office = await house.open({ as: 'Denise' });
  await office.show('subscription_subscriber_list');
  await office.role('button', /Bianca Russo/).click();
  await office.press(`${MEMBER}-menu`);
  await office.role('button', 'Change to another membership').click();
  const firstPayment = office.at('subscription-operator-create-nextPaymentAt');
  await firstPayment.waitFor();
  // Has to be read before the till takes the fee, because the wait below compares against it.
  const today = await firstPayment.inputValue();

  const till = await house.open({ as: 'Denise', on: 'tablet' });
  await till.show('subscription_subscriber_list');
  await till.role('button', /Bianca Russo/).click();
  await till.press('subscription-subscriber-pay-at-counter');
  await at(till).pay();

  // The office page is not reloaded: its date has to move once the fee is paid at the till. The
  // function runs in the browser and cannot see the variables here, so both values are handed over
  // as arguments.
  await office.page.waitForFunction(
    ([id, before]) => document.querySelector<HTMLInputElement>(`[data-testid="${id}"]`)?.value !== before,
    ['subscription-operator-create-nextPaymentAt', today] as const,
  );
  await office.press('subscription-operator-create-save');
  await office.sees(/^Starts on/);
});

flow(
  'a member whose change was not heard of, and who chooses yet another plan then, pays for that one only',
  async house => {
    const { businessId } = await house.membershipOf('Denise');
    // A plan without items, whose total is its bare price of $10.00. It is created before the
    // office opens, so that it can be chosen there.
    const plan = { name: 'Foam Friday', price: 10, frequency: 'monthly', items: [] };
    await house.ask('Denise', 'POST', 'SUBSCRIPTION_BUSINESS_CREATE', { businessId }, plan);
    const office = await house.open({ as: 'Denise' });
    const choose = async (name: RegExp) => {
      await office.press('subscription-operator-create-subscription');
      await office.page.getByText(name).filter({ visible: true }).click();
    };
    await office.show('subscription_subscriber_list');
    await office.role('button', /Calvin Boyd/).click();
    await office.press(`${MEMBER}-menu`);
    await office.role('button', 'Change to another membership').click();
    await choose(/^Wash Club ·/);
    await office.at('subscription-operator-create-total').filter({ hasText: '$41.34' }).waitFor();
    // Both interruptions have to be in place before the save is pressed. The change itself is
    // carried out all the same, as the Wash Club row at the end shows.
    await office.loseAnswer(/subscribers\/operator/);
    await office.page.route('**/v1/requests/**', route => route.abort());
    await office.press('subscription-operator-create-save');
    await office.press('dialog-positive');
    await office.page.unroute('**/v1/requests/**');
    await choose(/^Foam Friday ·/);
    await office.at('subscription-operator-create-total').filter({ hasText: '$10.00' }).waitFor();
    await office.press('subscription-operator-create-save');
    await office.at(`${MEMBER}-amount`).filter({ hasText: '$10.00' }).waitFor();
    await office.press(`${MEMBER}-back`);
    const his = office.at('subscription-subscribers-member').filter({ hasText: 'Calvin Boyd' });
    await his.filter({ hasText: /Foam Friday.*Starts on/s }).waitFor();
    await his.filter({ hasText: /Quick Pass.*Ends with this period/s }).waitFor();
    // The change that was not heard of has left a row behind. It has to be canceled, or he would
    // have two plans waiting to follow Quick Pass.
    await his.filter({ hasText: /Wash Club.*Canceled/s }).waitFor();
  },
);
