/*
 * Checks that SlotPicker, when the professional changes, loads that person's times and chooses the
 * requested hour by itself if it is free.
 */
import { render, waitFor } from '@testing-library/react';
import { OrdersApi } from '@/api/orders';
import { Service } from '@/models/orders/Service';
import { withExtra } from '@/models/schedules/bookingSlots';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import SlotPicker from './SlotPicker';

/**
 * Local time; Date carries days past the end of a month over, so 30 January plus 3 becomes 2
 * February in a common year.
 */
const day = (ahead: number, hour: number) => {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + ahead, hour);
};

it('offers a visit at its own hour with a colleague, where the first one is away until next week', async () => {
  const [away, free] = [1, 2];
  // 36 quarters from 9:00 reach 18:00, so 11:00 in three days is free with the colleague, while
  // the first professional has nothing before the tenth day.
  jest.spyOn(OrdersApi.prototype, 'retrieveAvailabilities').mockImplementation(async professional => ({
    availabilities: withExtra([], day(professional === away ? 10 : 3, 9), 36),
    reservations: [],
    timezone: null,
  }));
  const begin = day(3, 11);
  const service = new Service().deserialize({ id: 5, reservationDate: begin, serviceItems: [{ duration: 30 }] });
  const onChange = jest.fn();
  const picker = (professionalUserId: number) => (
    <AppearanceProvider>
      <SheetHost>
        <SlotPicker {...{ service, professionalUserId, begin, onChange }} businessId={7} siblings={[]} />
      </SheetHost>
    </AppearanceProvider>
  );
  const view = render(picker(away));
  await waitFor(() => expect(view.getAllByTestId('booking-slot').length).toBeGreaterThan(0));
  // Slots of a later day are on screen by now, but none is at the requested time, so nothing may
  // have been chosen.
  expect(onChange).not.toHaveBeenCalled();
  // The same tree with another id keeps the mounted picker, so the change runs through
  // componentDidUpdate and not a fresh mount.
  view.rerender(picker(free));
  await waitFor(() => expect(onChange).toHaveBeenLastCalledWith(begin, null));
});
