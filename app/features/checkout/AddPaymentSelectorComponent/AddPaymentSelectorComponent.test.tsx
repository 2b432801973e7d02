import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { Order } from '@/models/orders/Order';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import { Currency } from '@/models/places/Currency';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import type { TenderEntry } from '../charge/tenders';
import AddPaymentSelectorComponent from './AddPaymentSelectorComponent';

const { BANK_TRANSFER, PRESENT } = TransactionTenderType;

it('changes the tender that it was opened for, also when a charge is looked up meanwhile', () => {
  const sheet = React.createRef<InstanceType<typeof AddPaymentSelectorComponent>>();
  const taken: TenderEntry[] = [];
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <AddPaymentSelectorComponent
          ref={sheet}
          testIDPrefix="pay"
          navigation={{} as never}
          onPress={tender => void taken.push(tender)}
        />
      </SheetHost>
    </AppearanceProvider>,
  );
  const request = { pending: 5, currency: Currency.USD, order: new Order(), skippedTotal: 0, tips: [] };
  const tender = { id: 'handed over', type: BANK_TRANSFER, currency: Currency.USD, value: 5 };
  act(() => sheet.current!.present({ ...request, supportedTypes: [BANK_TRANSFER], tender }));
  act(() => sheet.current!.present({ ...request, supportedTypes: [PRESENT], prepareOnly: true }));
  fireEvent.click(view.getByTestId('pay-continue'));
  expect(taken).toMatchObject([{ id: 'handed over', value: 5 }]);
});
