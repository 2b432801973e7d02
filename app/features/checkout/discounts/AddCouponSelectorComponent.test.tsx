/*
 * Drives the sheet through a lookup that answers late, with the request replaced by a promise that
 * the test settles itself.
 */
import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { DiscountsApi } from '@/api/discounts';
import { provideSession, session } from '@/foundation/session';
import { Coupon } from '@/models/prices/Coupon';
import { SheetHost } from '@/ui/sheets/SheetHost';
import AddCouponSelectorComponent from './AddCouponSelectorComponent';

test('a coupon that is found after somebody has begun anew is not taken', async () => {
  provideSession({ ...session(), getOwner: () => ({ userId: 1, businessId: null }) });
  let find = (_: Coupon) => {};
  jest.spyOn(DiscountsApi.prototype, 'retrieveCouponFromCode').mockImplementation(
    () =>
      new Promise(resolve => {
        // Holds the answer back until the test calls find; otherwise the lookup could end before
        // the sheet is presented again.
        find = resolve;
      }),
  );
  const sheet = React.createRef<InstanceType<typeof AddCouponSelectorComponent>>();
  const view = render(
    <SheetHost>
      <AddCouponSelectorComponent ref={sheet} />
    </SheetHost>,
  );
  const taken = jest.fn();
  const open = () => act(() => sheet.current!.present(undefined, taken));
  open();
  fireEvent.change(view.getByTestId('coupon-input'), { target: { value: 'FIRST' } });
  fireEvent.click(view.getByTestId('coupon-confirm'));
  // Presented again while the first lookup still runs, so the coupon that follows belongs to the
  // earlier opening.
  open();
  await act(async () => find(new Coupon()));
  expect(taken).not.toHaveBeenCalled();
  provideSession(null);
});
