/*
 * Checks which visit NextAppointment takes as the following one, and from what length an added
 * service would run into it. The API is replaced on its prototype, so any instance gives the
 * prepared days.
 */
import { OrderStatesApi } from '@/api/orderStates';
import { Item } from '@/models/catalog/Item';
import { Service } from '@/models/orders/Service';
import { NextAppointment } from './NextAppointment';

const visit = (id: number, time: string, status = 'scheduled') =>
  new Service().deserialize({
    id,
    status,
    professionalUserId: 5,
    reservationDate: `2026-07-06T${time}:00Z`,
    serviceItems: [{ personalDuration: 60, duration: 60 }],
  });
const lesson = (duration: number) => new Item().deserialize({ type: 'service', duration });

it('knows what the professional does after this very visit, and forgets it with the next one', async () => {
  const days = jest.spyOn(OrderStatesApi.prototype, 'retrieveUserProfessionalServices');
  days.mockResolvedValueOnce([visit(1, '10:00'), visit(2, '11:00', 'canceled'), visit(3, '11:30')]);
  const next = new NextAppointment();
  await next.load(9, visit(1, '10:00'));
  // The visit ends at 11:00 and the next starts at 11:30: 30 minutes just fit, 31 do not. The
  // canceled one at 11:00 is passed over.
  expect([30, 31].map(minutes => next.isReachedBy(visit(1, '10:00'), lesson(minutes)))).toEqual([false, true]);
  expect(next.isReachedBy(visit(1, '10:00'), new Item().deserialize({ type: 'product', duration: 90 }))).toBe(false);

  // This day holds only the visit itself, which does not count as its own successor.
  days.mockResolvedValueOnce([visit(4, '16:00')]);
  await next.load(9, visit(4, '16:00'));
  expect(next.isReachedBy(visit(4, '16:00'), lesson(90))).toBe(false);
});
