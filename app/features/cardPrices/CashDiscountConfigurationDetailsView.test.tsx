/*
 * Runs the cash discount page against mocked API calls, from loading through typing to what is
 * sent on saving. The spies sit on the prototypes of the API classes and are shared, so each test
 * first sets how the rates are read and then opens the page. Both tests end by checking the
 * arguments of the last write.
 */
import { act, fireEvent, render, waitFor } from '@testing-library/react';
import { EntityOptionsApi } from '@/api/entityOptions';
import { PaymentsApi } from '@/api/payments';
import { TendersApi } from '@/api/tenders';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { ServerError } from '@/foundation/logs/ServerError';
import { EntityOption } from '@/models/accounts/EntityOption';
import { CashDiscountSetting } from '@/models/prices/CashDiscountSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import CashDiscountConfigurationDetailsView from './CashDiscountConfigurationDetailsView';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

const navigation = { goBack: jest.fn(), canGoBack: () => true, addListener: () => () => {} } as never;
/**
 * Rates are held as fractions and shown as percentages: 0.035 appears in its field as 3.5.
 */
const held = new CashDiscountSetting().deserialize({ id: 1, rate: 0.035, processingRate: 0.02 });
// The client joins what its families can do at their first use, so they are watched once for all tests.
const read = jest.spyOn(PaymentsApi.prototype, 'retrieveCashDiscountSetting');
const write = jest.spyOn(PaymentsApi.prototype, 'updateCashDiscountSettings').mockResolvedValue(held);
jest.spyOn(EntityOptionsApi.prototype, 'retrieveEntityOptions').mockResolvedValue(new EntityOption());
jest.spyOn(TendersApi.prototype, 'retrieveSurchargePolicy').mockResolvedValue({ enabled: false });
jest.spyOn(ApplicationManager.getInstance(), 'getOwner').mockReturnValue({ userId: null, businessId: 7 });

/**
 * Renders the page within the providers for appearance and sheets, and adds helpers that find its
 * fields by the ending of their test ID.
 */
const open = () => {
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <CashDiscountConfigurationDetailsView navigation={navigation} route={{}} />
      </SheetHost>
    </AppearanceProvider>,
  );
  const field = (name: string) => view.getByTestId(`cash-discount-${name}`) as HTMLInputElement;
  const type = (name: string, value: string) => fireEvent.change(field(name), { target: { value } });
  // The async act lets the promises started by the press settle before a test looks at the write.
  // The button exists only after an edit, so something must be typed first.
  const save = () => act(async () => void fireEvent.click(view.getByTestId('cash-discount-save')));
  return { ...view, field, type, save };
};

it('shows no rates to save before it has those that count', async () => {
  // A plain error carries no reference to a missing discount, so the page offers a retry; the
  // second read then succeeds.
  read.mockRejectedValueOnce(new Error('Gone')).mockResolvedValue(held);
  const view = open();
  const [retry] = await waitFor(() => view.getAllByText('Try again'));
  expect(view.queryByTestId('cash-discount-rate')).toBeNull();

  fireEvent.click(retry);
  await waitFor(() => view.field('rate'), { timeout: 2000 });
  expect([view.field('rate').value, view.field('processing-rate').value]).toEqual(['3.5', '2']);
  view.type('rate', '3.5678');
  view.type('processing-rate', '');
  await view.save();
  // The rate is cut, not rounded: 3.5678 becomes 0.03567. The emptied processing rate is sent as
  // null, not as 0.
  expect(write).toHaveBeenLastCalledWith(null, 7, 0.03567, null);
});

it('begins without rates where there was never a discount, and works out the cost as the rate is typed', async () => {
  // This reference means that no discount exists yet, so the fields open empty and no retry is
  // shown.
  read.mockRejectedValue(new ServerError('', ErrorReferences.CASH_DISCOUNT_NOT_FOUND, 'None'));
  const view = open();
  await waitFor(() => view.field('rate'));
  fireEvent.click(view.getByTestId('cash-discount-net'));
  view.type('rate', '4');
  // 0.04 / 1.04 is 0.03846, which is cut to 3.84 %.
  expect(view.field('processing-rate').value).toBe('3.84');
  await view.save();
  expect(write).toHaveBeenLastCalledWith(null, 7, 0.04, 0.0384);
});
