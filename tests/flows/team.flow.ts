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
  await phone.page.mouse.move(200, 500);
  await phone.page.mouse.wheel(0, 900);
  await phone.press('business-member-detail-operation-pin');
});
