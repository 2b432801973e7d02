import React from 'react';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import CustomerSale, { type SaleParams } from './CustomerSale';
import KioskSale from './kiosk/KioskSale';

/** What a shop offers to those who order for themselves: on their own device, or at a kiosk. */
export default class CustomerOrderSaleView extends React.Component<ScreenProps<SaleParams>> {
  override render() {
    const isKiosk = ApplicationManager.getInstance().getApplicationFocus() === ApplicationFocus.CUSTOMER_KIOSK;
    return isKiosk ? <KioskSale {...this.props} /> : <CustomerSale {...this.props} />;
  }
}
