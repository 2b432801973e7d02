/*
 * Renders two summary screens, one for the house and one for a member, opens the menu of each and
 * chooses "Print summary". The calls to the server are stubbed on the API prototypes, and the
 * printer manager is replaced by one that reports a printer and records what it is asked to print.
 * The checks then read that record: one share must arrive, with the right payee or with none.
 */
import { act, fireEvent, render } from '@testing-library/react';
import type { ElementType } from 'react';
import { DashboardsApi } from '@/api/dashboards';
import { OrderStatesApi } from '@/api/orderStates';
import { provideSession, session } from '@/foundation/session';
import { User, UserSerialized } from '@/models/accounts/User';
import { TransactionTransfer, TransferType } from '@/models/payments/TransactionTransfer';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import BusinessSummaryView from './BusinessSummaryView';
import ProfessionalSummaryView from './ProfessionalSummaryView';

/**
 * Jest lifts the mock factory below above this constant and lets it refer to outer variables whose
 * names begin with "mock". The value is read when getInstance runs, by which time it has been set.
 */
const mockPrint = jest.fn().mockResolvedValue(undefined);
jest.mock('@/features/printing/PrinterManager', () => ({
  PrinterManager: {
    getInstance: () => ({ hasPrinterCapabilities: async () => true, printProfessionalSummary: mockPrint }),
  },
}));

beforeEach(() => provideSession({ ...session(), getOwner: () => ({ userId: null, businessId: 7 }) }));

const ana = new User().copyWith({ id: 4, firstName: 'Ana' });

it.each<[string, ElementType, string, number | undefined]>([
  ['of the house names nobody', BusinessSummaryView, 'business-tips-summary', undefined],
  ['of a member names her', ProfessionalSummaryView, 'professional-summary-extended', 4],
])('the slip %s', async (_, View, testID, payeeId) => {
  const tip = new TransactionTransfer().deserialize({ id: 1, type: TransferType.TIP, amount: 3, orderId: 9 });
  jest.spyOn(DashboardsApi.prototype, 'retrievePaymentPayoutDetailProfessional').mockResolvedValue([tip]);
  jest.spyOn(DashboardsApi.prototype, 'retrieveTransactionsBreakdownExtended').mockResolvedValue({} as never);
  jest.spyOn(OrderStatesApi.prototype, 'retrieveUserProfessionalServices').mockResolvedValue([]);
  const navigation = { addListener: () => () => {}, canGoBack: () => true };
  const route = { params: { userSerialized: new UserSerialized(JSON.stringify(ana)) } };
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <View navigation={navigation} route={route} />
      </SheetHost>
    </AppearanceProvider>,
  );
  // Lets the pending promises settle. The menu has no print entry until the printer has answered
  // and the shares are loaded.
  await act(async () => {});
  await act(async () => fireEvent.click(view.getByTestId(`${testID}-menu`)));
  await act(async () => fireEvent.click(view.getByText('Print summary')));
  // The two gaps skip the from and to dates, which come between the shares and the payee.
  const [shares, , , payee] = mockPrint.mock.lastCall!;
  expect(shares).toHaveLength(1);
  expect(payee?.id).toBe(payeeId);
});
