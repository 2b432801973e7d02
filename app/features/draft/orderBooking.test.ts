/*
 * Drives the shared order manager through booking a service of its own, then services of another
 * order, then back again. The steps build on one another, and the count of total events runs
 * through them all.
 */
import { EventManager } from '@/foundation/EventManager';
import { Service } from '@/models/orders/Service';
import { OrderManager } from './OrderManager';

const manager = OrderManager.getInstance();
const service = (reference: string, id: number | null = null) => new Service().copyWith({ id, reference });
const names = () => manager.getServices().map(({ reference }) => reference);

test('the order in progress waits while an appointment of another one is booked', () => {
  const totals = jest.fn();
  const subscriber = EventManager.getInstance().subscribeEvent('ORDER_TOTAL', totals);
  const first = service('first');
  manager.setServiceForEdition(first);
  manager.addToOrder();
  manager.setReservationDate(new Date('2026-07-06T10:00:00Z'));
  manager.addToOrder();
  expect([names(), manager.getServices()[0].reservationDate]).toEqual([['first'], new Date('2026-07-06T10:00:00Z')]);
  expect(totals).toHaveBeenCalledTimes(2);

  // Id 7 finds 'elsewhere' although the references differ.
  manager.pinServicesForEdition([service('elsewhere', 7), service('another', 8)], service('', 7));
  expect(manager.getCurrentService()!.reference).toBe('elsewhere');
  // A second pin keeps the first snapshot, so the order's own services survive. Booking meanwhile
  // is silent; restoring makes up for it with one event, and restoring again does nothing.
  manager.pinServicesForEdition([], service('later'));
  manager.addToOrder();
  expect([names(), totals.mock.calls.length]).toEqual([['later'], 2]);
  manager.restorePinnedServices();
  manager.restorePinnedServices();
  expect([names(), manager.getCurrentService()!.reference, totals.mock.calls.length]).toEqual([['first'], 'first', 3]);
  subscriber.unsubscribe();
});
