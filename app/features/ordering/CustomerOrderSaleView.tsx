import React from 'react';
import { isKiosk } from '@/shell/session/station';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import CustomerSale, { type SaleParams } from './CustomerSale';
import KioskSale from './kiosk/KioskSale';

/** What a shop offers to those who order for themselves: on their own device, or at a kiosk. */
export default class CustomerOrderSaleView extends React.Component<ScreenProps<SaleParams>> {
  override render() {
    return isKiosk() ? <KioskSale {...this.props} /> : <CustomerSale {...this.props} />;
  }
}
