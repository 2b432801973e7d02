/*
 * Plays the sheet through from the phone number to its end, for a known member whose order brings
 * her no points. The search and the handing over of the order are replaced; the components between
 * them are the real ones.
 */
import { act, fireEvent, render, waitFor } from '@testing-library/react';
import React from 'react';
import { Customer } from '@/models/customers/Customer';
import { Order } from '@/models/orders/Order';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import * as collectPoints from '../charge/collectPoints';
import LoyaltyEarnedSelectorComponent from './LoyaltyEarnedSelectorComponent';

// Spreading the real module into a plain object makes its functions replaceable by spyOn, which
// may not be possible on the exports themselves.
jest.mock('../charge/collectPoints', () => ({ __esModule: true, ...jest.requireActual('../charge/collectPoints') }));

it('lets a customer go who gets points only for her first visit of the day, and has been here before', async () => {
  const member = new Customer().copyWith({ id: 7 });
  jest.spyOn(collectPoints, 'findMembers').mockResolvedValue([member]);
  // The order comes back with a customer but without points, which is what makes the sheet dismiss
  // itself.
  jest.spyOn(collectPoints, 'giveOrderTo').mockImplementation(async order => order.copyWith({ requestCustomerId: 7 }));
  const sheet = React.createRef<InstanceType<typeof LoyaltyEarnedSelectorComponent>>();
  const onComplete = jest.fn();
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <LoyaltyEarnedSelectorComponent ref={sheet} navigation={{ addListener: () => () => {} } as never} />
      </SheetHost>
    </AppearanceProvider>,
  );
  act(() => sheet.current!.present({ order: new Order(), points: 5, onComplete }));
  fireEvent.change(view.getByTestId('loyalty-earned-phone'), { target: { value: '2075559871' } });
  await act(async () => fireEvent.click(view.getByTestId('loyalty-earned-find')));
  await waitFor(() => expect(onComplete).toHaveBeenCalledTimes(1));
  // The changed order must come back, not the one the sheet was opened with.
  expect(onComplete.mock.calls[0][0]).toMatchObject({ requestCustomerId: 7 });
});
