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
  await phone.press('team-Ida');
  await phone.press('business-member-detail-role');
  await phone.at('role-selector-Barista').waitFor();
  await phone.press('role-selector-Barista');
  await phone.press('business-member-detail-save');
  await phone.sees('Saved');
  await phone.at('business-member-detail-operation-pin').scrollIntoViewIfNeeded();
  await phone.press('business-member-detail-operation-pin');
  await phone.type('pin-restore-pin', '24680');
  await phone.type('pin-restore-confirm', '24680');
  await phone.press('pin-restore-continue');
  await phone.at('business-member-detail-operation-pin').filter({ hasText: 'Has a PIN' }).waitFor();

  const shared = await house.open({ as: 'Marcus' });
  await shared.openSetting('devices', 'device_mode');
  await shared.role('button', /^Team/).click();
  await shared.press('dialog-positive');
  for (const digit of '24680') await shared.at(`operation-access-value-press-${digit}`).click();
  await shared.press('operation-access-continue');
  await shared.role('button', 'Orders').first().waitFor();
  if (await shared.role('button', 'New sale').count()) throw new Error('She finds what her role does not list.');
});
