/*
 * Runs the tip settings page against a mocked API and application. It follows one path: an account
 * without saved rates shows the usual ones, a changed rate is saved, and turning off one switch
 * turns off another that depends on it. The steps build on each other, so their order matters.
 */
import { act, fireEvent, render, waitFor } from '@testing-library/react';
import { PaymentsApi } from '@/api/payments';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { ServerError } from '@/foundation/logs/ServerError';
import { EntityOption } from '@/models/accounts/EntityOption';
import { TipSetting } from '@/models/prices/TipSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { SheetHost } from '@/ui/sheets/SheetHost';
import TipSettingView from './TipSettingView';

const application = ApplicationManager.getInstance();
const navigation = { goBack: jest.fn(), canGoBack: () => true, addListener: () => () => {} } as never;
/**
 * The popup and the card-only option both start on; otherwise turning off the first would not
 * cause the second write.
 */
const options = new EntityOption().deserialize({ saleTip: true, saleTipPopup: true, saleTipOnlyCardPayment: true });

test('shows the tips that are suggested now, set or not, and saves what was changed', async () => {
  jest.spyOn(application, 'getOwner').mockReturnValue({ userId: null, businessId: 7 });
  jest.spyOn(application, 'getEntityOption').mockReturnValue(options);
  // Made from the prototype, so it passes as a ServerError without its constructor being run. The
  // page looks at its reference.
  const missing = Object.assign(Object.create(ServerError.prototype), {
    reference: ErrorReferences.GENERAL_RECORD_NOT_FOUND,
  });
  jest.spyOn(PaymentsApi.prototype, 'retrieveTipSetting').mockRejectedValue(missing);
  const save = jest.spyOn(PaymentsApi.prototype, 'updateTipSettings');
  // The answer holds the new first rate, from which the page must draw once its draft is gone.
  save.mockResolvedValue(new TipSetting().deserialize({ rate1: 0.07 }));
  const view = render(
    <SheetHost>
      <TipSettingView navigation={navigation} route={{}} />
    </SheetHost>,
  );
  // Looks the fields up again at each call, so it gives what they show at that moment.
  const rates = () => [1, 2, 3, 4].map(place => (view.getByTestId(`tip-settings-rate-${place}`) as any).value);
  // The fields appear only after the failed read has been handled, so the test has to wait for
  // them.
  await waitFor(() => expect(rates()).toEqual(['5', '10', '15', '20']));
  fireEvent.change(view.getByTestId('tip-settings-rate-1'), { target: { value: '7' } });
  await act(async () => fireEvent.click(view.getByTestId('tip-settings-save')));
  // The first 7 is the business; the typed 7 percent arrives as 0.07. The three untouched rates
  // are sent along.
  expect(save).toHaveBeenCalledWith(null, 7, 0.07, 0.1, 0.15, 0.2);
  expect(rates()[0]).toBe('7');

  const write = jest.spyOn(application, 'updateEntityOption').mockResolvedValue(undefined);
  await act(async () => fireEvent.click(view.getByTestId('tip-settings-sale-tip-popup')));
  // Each call is reduced to its option and its new value. The order is checked too: the popup
  // first, then what depends on it.
  expect(write.mock.calls.map(([, , option, active]) => [option, active])).toEqual([
    ['sale-tip-popup', false],
    ['sale-tip-only-card-payment', false],
  ]);
});
