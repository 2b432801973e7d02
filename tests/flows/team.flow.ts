/*
 * Elena runs her team here: she defines a role, adds or invites people, takes a right away and
 * looks at what came in. The flows mostly pair two devices, or a device with direct requests to
 * the server, so that a change made on one side has to show on the other. The last one also reads
 * the exported table back and looks for the sale it has booked.
 */
import { readTable } from '../../cloud/readTable';
import { flow } from './harness';

flow('a manager adds a colleague, who then finds and does what her role allows', async house => {
  const phone = await house.open({ as: 'Elena' });
  await phone.openSetting('employees_staff', 'roles');
  await phone.press('role-manager-empty-add');
  await phone.type('business-role-detail-name', 'Barista');
  await phone.press('business-role-detail-permission-11');
  await phone.press('business-role-detail-save');
  await phone.press('role-manager-back');

  await phone.press('settings-team');
  await phone.press('team-add');
  await phone.type('business-user-create-firstName', 'Ida');
  await phone.type('business-user-create-lastName', 'Lund');
  await phone.press('business-user-create-save');
  await phone.press('business-member-detail-role');
  // The role was made on another screen a moment ago, so the selector may still be loading it.
  await phone.at('role-selector-Barista').waitFor();
  await phone.press('role-selector-Barista');
  await phone.press('business-member-detail-save');
  await phone.sees('Saved');
  await phone.at('business-member-detail-operation-pin').scrollIntoViewIfNeeded();
  await phone.press('business-member-detail-operation-pin');
  await phone.type('pin-restore-pin', '24680');
  await phone.type('pin-restore-confirm', '24680');
  await phone.press('pin-restore-continue');
  // The PIN is used on another device next, so the flow waits until it is confirmed here.
  await phone.at('business-member-detail-operation-pin').filter({ hasText: 'Has a PIN' }).waitFor();

  const shared = await house.open({ as: 'Marcus' });
  await shared.openSetting('devices', 'device_mode');
  await shared.role('button', /^Team/).click();
  await shared.press('dialog-positive');
  // The access screen is worked by its own keys, one press for each digit.
  for (const digit of '24680') await shared.at(`operation-access-value-press-${digit}`).click();
  await shared.press('operation-access-continue');
  // Counting does not wait. Were the buttons not there yet, the check below would find none and
  // pass for the wrong reason.
  await shared.role('button', 'Orders').first().waitFor();
  if (await shared.role('button', 'New sale').count()) throw new Error('She finds what her role does not list.');
});

flow('Clara joins while Elena looks at her team, who is led to what Clara does', async house => {
  const tablet = await house.open({ as: 'Elena', on: 'tablet' });
  await tablet.openSetting('employees_staff', 'team');
  await tablet.press('team-add');
  await tablet.type('business-user-create-firstName', 'Clara');
  await tablet.type('business-user-create-lastName', 'Whitfield');
  await tablet.type('business-user-create-email', 'clara@mail.example');
  await tablet.press('business-user-create-save');
  await tablet.at('team-Clara').filter({ hasText: 'Invited' }).waitFor();

  // The tablet stays on the team list while Clara accepts on her own phone, so the news has to
  // reach a screen that nobody touches.
  const phone = await house.open();
  await phone.signIn({ email: 'clara@mail.example', password: house.password });
  await phone.press('home-invitation-Harbor Café');
  await phone.press('business-waiting-accept');
  await tablet.sees('Somebody new in your team');
  // The name alone would also match the entry while it still says Invited; the filter holds the
  // click back until that has gone.
  await tablet.at('team-Clara').filter({ hasNotText: 'Invited' }).click();
  await tablet.at('business-member-detail-provider').waitFor();
});

flow('a right that is taken away is gone from the screen as soon as the cloud has refused something', async house => {
  const { businessId } = await house.membershipOf('Elena');
  const { userId } = await house.membershipOf('Tom');
  const editor = { name: 'Menu', roleType: 'professional', permissionsIds: [1, 22] };
  // The role is created before it is given to Tom, because the second request needs the id that
  // the first returns.
  const { id } = await house.ask('Elena', 'POST', 'BUSINESS_ROLE_CREATE', { businessId }, editor);
  await house.ask('Elena', 'PUT', 'BUSINESS_USERS_UPDATE', { businessId }, { userId, customRoleId: id });

  // Tom's phone opens after he has the role, so it starts out with both permissions and can reach
  // the edit form.
  const phone = await house.open({ as: 'Tom' });
  await phone.role('button', /^Catalog/).click();
  await phone.press('item-service-categories-Bakery');
  await phone.press('item-services-Lemon Tart');
  await phone.press('item-service-summary-edit-service');
  await phone.type('item-service-detail-price', '9');
  const role = { businessId, businessRoleId: id };
  // Permission 1 is dropped while the form is already open with a changed price. The phone still
  // offers to save, and the server's refusal is what tells it. The other fields of the role are
  // sent along unchanged.
  await house.ask('Elena', 'PUT', 'BUSINESS_ROLE_UPDATE', role, { ...editor, permissionsIds: [22] });
  await phone.press('item-service-detail-save');
  await phone.role('button', 'OK').click();
  // The button has to leave the page altogether, not just be disabled.
  await phone.at('item-service-detail-save').waitFor({ state: 'detached' });
});

flow('an owner sees what came in and through whom, and takes a table of it to the bookkeeper', async house => {
  const { id: orderId, total } = await house.book('Elena', 'Coffee Tasting', new Date());
  // One cash tender over the full total, so the order is paid and the whole amount counts as cash.
  const tenders = [{ type: 'cash', amount: total }];
  await house.ask('Elena', 'POST', 'ORDER_SERVICE_CASH_PAYMENT_RECEIVE', { userId: 'me', orderId }, { tenders });

  const phone = await house.open({ as: 'Elena' });
  await phone.press('tab-stats_professional');
  await phone.sees('Cash: $35.00');
  // Name and count are neighbouring elements, and their texts are joined without a space.
  await phone.at('stats-item').filter({ hasText: 'Coffee Tasting1 sold' }).waitFor();

  await phone.openSetting('employees_staff', 'team');
  await phone.press('team-Elena');
  await phone.press('business-member-detail-results');
  await phone.at('professional-summary-extended-earned-1').waitFor();

  await phone.show('report_history');
  await phone.press('report-history-empty-add');
  await phone.press('report-generate-items');
  const link = await phone.at('report-generate-share-link').textContent();
  // The test fetches the file itself, outside the browser, where localhost may resolve to an IPv6
  // address that the server does not listen on.
  const file = await (await fetch(link!.replace('localhost', '127.0.0.1'))).arrayBuffer();
  const table = readTable(new Uint8Array(file));
  // The comparison is strict, so the quantity must come back as the number 1; the text '1' would
  // not do.
  if (!table.some(([name, quantity]) => name === 'Coffee Tasting' && quantity === 1))
    throw new Error(`The table says: ${table.join('; ')}`);
});
