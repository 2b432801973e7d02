import React from 'react';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import type { PaymentRouteParams } from '../charge/paymentRoute';
import { ServicePaymentActionCore } from './ServicePaymentActionCore';
import styles from './ServicePaymentActionView.styles';
import ServicePaymentCDActionView from './ServicePaymentCDActionView';

const AtTill = withAppearance(ServicePaymentActionCore, styles);

/** The payment screen of whoever works the till, or of the customer before its display. */
export default class ServicePaymentActionView extends React.Component<ScreenProps<PaymentRouteParams>> {
  override render() {
    const isDisplay = ApplicationManager.getInstance().getApplicationFocus() === ApplicationFocus.CUSTOMER_DISPLAY;
    return isDisplay ? <ServicePaymentCDActionView {...this.props} /> : <AtTill {...this.props} />;
  }
}
