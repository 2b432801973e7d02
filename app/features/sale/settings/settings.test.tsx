import { act, fireEvent, render, waitFor } from '@testing-library/react';
import type { ReactElement } from 'react';
import { EntityOptionsApi } from '@/api/entityOptions';
import { OrderSequence } from '@/models/orders/OrderSequence';
import { Screens } from '@/shell/navigation/Screens';
import { keepScreenFile } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import OrderSequenceSettingsView from './OrderSequenceSettingsView';
import PosSettingsView from './PosSettingsView';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

const navigation = { goBack: jest.fn(), canGoBack: () => true, addListener: () => () => {} } as never;
const open = (screen: ReactElement) =>
  render(
    <AppearanceProvider>
      <SheetHost>{screen}</SheetHost>
    </AppearanceProvider>,
  );

beforeEach(() => {
  jest.spyOn(ApplicationManager.getInstance(), 'getOwner').mockReturnValue({ userId: null, businessId: 7 });
});
afterEach(() => jest.restoreAllMocks());

it('keeps the days for refunds that were typed until the server has taken them', async () => {
  keepScreenFile(Screens.TRANSACTION_DETAIL, async () => ({ default: () => null }));
  const write = jest.spyOn(ApplicationManager.getInstance(), 'updateEntityOption');
  write.mockRejectedValueOnce(new Error('Refused')).mockResolvedValue(undefined);
  const view = open(<PosSettingsView navigation={navigation} route={{}} />);
  const field = () => view.getByTestId('sale-settings-days') as HTMLInputElement;
  const save = () => fireEvent.click(view.getByTestId('sale-settings-days-save'));

  fireEvent.change(field(), { target: { value: '30' } });
  await act(async () => save());
  expect(field().value).toBe('30');
  view.getByText('Not saved. Try again.');

  await act(() => new Promise(done => setTimeout(done, 450)));
  await act(async () => save());
  expect(write).toHaveBeenLastCalledWith(null, 7, 'transaction-refund-policy-days', true, '30');
  expect(view.queryByTestId('sale-settings-days-save')).toBeNull();

  fireEvent.change(field(), { target: { value: '5' } });
  fireEvent.change(field(), { target: { value: '' } });
  await act(async () => save());
  expect(write).toHaveBeenLastCalledWith(null, 7, 'transaction-refund-policy-days', false, '');
});

it('saves no numbering before it has the one that counts', async () => {
  const held = new OrderSequence().deserialize({ id: 1, sequence: 7, prefix: 'A', separator: '-', padLength: 4 });
  const read = jest.spyOn(EntityOptionsApi.prototype, 'retrieveOrderSequenceConfig');
  read.mockRejectedValueOnce(new Error('Gone')).mockResolvedValue(held);
  const write = jest.spyOn(EntityOptionsApi.prototype, 'updateOrderSequenceConfig').mockResolvedValue(held);
  const view = open(<OrderSequenceSettingsView navigation={navigation} route={{}} />);
  const retry = await waitFor(() => view.getAllByText('Try again')[0]);
  expect(view.queryByTestId('order-sequence-settings-save')).toBeNull();

  fireEvent.click(retry);
  const preview = await waitFor(() => view.getByTestId('order-sequence-settings-preview'), { timeout: 2000 });
  expect(preview.textContent).toBe('A-0007');
  // What was typed comes back with its part, and is not saved without it.
  fireEvent.click(view.getByTestId('order-sequence-settings-prefix-false'));
  expect(preview.textContent).toBe('0007');
  await act(async () => fireEvent.click(view.getByTestId('order-sequence-settings-save')));
  expect(write).toHaveBeenCalledWith(null, 7, { prefix: null, suffix: null, separator: '-', padLength: 4 });
});
