import React from 'react';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import type { PaymentRouteParams } from '../charge/paymentRoute';
import { ServicePaymentActionCore } from './ServicePaymentActionCore';
import styles from './ServicePaymentActionView.styles';
import ServicePaymentCDActionView from './ServicePaymentCDActionView';
import ServicePaymentKSActionView from './ServicePaymentKSActionView';

const AtTill = withAppearance(ServicePaymentActionCore, styles);

const views: { [Focus in ApplicationFocus]?: React.ComponentType<ScreenProps<PaymentRouteParams>> } = {
  [ApplicationFocus.CUSTOMER_DISPLAY]: ServicePaymentCDActionView,
  [ApplicationFocus.CUSTOMER_KIOSK]: ServicePaymentKSActionView,
};

/** The payment screen of whoever works the till, or of the customer before its display or at a kiosk. */
export default class ServicePaymentActionView extends React.Component<ScreenProps<PaymentRouteParams>> {
  override render() {
    const View = views[ApplicationManager.getInstance().getApplicationFocus()] ?? AtTill;
    return <View {...this.props} />;
  }
}
