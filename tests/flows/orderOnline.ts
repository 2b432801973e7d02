import type { Device } from './Device';

/** A new card, and the order is to be paid with it. */
export async function typeCard(phone: Device) {
  await phone.press('order-request-payment-method-change');
  await phone.press('payment-method-selector-add');
  const page = phone.page.frameLocator('iframe');
  await page.locator('[name=number]').fill('4242424242424242');
  await page.locator('[name=expiry]').fill('0839');
  await page.locator('[name=code]').fill('123');
  await phone.press('credit-card-detail-save');
  await phone.press('payment-method-selector-card');
}

/** As a keyboard or a screen reader does: nobody has to swipe. */
export async function swipe(phone: Device) {
  const knob = phone.page.locator('[data-testid=order-request-swipe]:not([aria-disabled=true])');
  await knob.filter({ visible: true }).press('Enter');
}
