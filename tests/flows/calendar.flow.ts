import { flow } from './harness';

const tomorrow = new Date();
tomorrow.setDate(tomorrow.getDate() + 1);
tomorrow.setHours(10, 0, 0, 0);

flow('a barber closes a day, and carries the appointment of that day to another hour all the same', async house => {
  await house.book('Iker', 'Corte clásico', tomorrow);
  const phone = await house.open({ as: 'Marina' });
  await phone.press('tab-calendar');
  await phone.press('calendar-view-calendar-period-change-next');
  const visitAt = (time: string) => phone.at('calendar-view-service').filter({ hasText: time });
  await visitAt('10:00 am').waitFor();

  const tablet = await house.open({ as: 'Iker', on: 'tablet' });
  await tablet.press('tab-calendar');
  await tablet.press('calendar-view-control-5');
  await tablet.role('button', 'Holidays and changes').click();
  await tablet.press('schedule-adjustments-empty-add');
  await tablet.press('schedule-adjustments-kind-option-0');
  await tablet.press('schedule-adjustments-detail-whole-days');
  await tablet.type(
    'schedule-adjustments-detail-date',
    tomorrow.toLocaleDateString('en-US', { year: 'numeric', month: '2-digit', day: '2-digit' }),
  );
  await tablet.press('schedule-adjustments-detail-save');
  await tablet.at('schedule-adjustments-row').waitFor();
  await tablet.press('schedule-adjustments-back');

  await tablet.press('calendar-view-calendar-period-change-next');
  const card = tablet.at('calendar-view-service');
  await card.click({ trial: true });
  const { x, y } = (await card.boundingBox())!;
  const { mouse } = tablet.page;
  await mouse.move(x + 20, y + 10);
  await mouse.down();
  await tablet.at('calendar-view-held').waitFor();
  await mouse.move(x + 20, y + 10 + 144, { steps: 5 });
  await tablet.at('calendar-view-held').filter({ hasText: '11:30 am' }).waitFor();
  await mouse.up();
  await tablet.sees(/to 11:30 am\? That is outside the working hours/);
  await tablet.press('dialog-positive');
  await tablet.sees('Appointment moved');
  await visitAt('11:30 am').waitFor();
});
