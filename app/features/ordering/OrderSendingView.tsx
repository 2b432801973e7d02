import React from 'react';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import KioskSending from './kiosk/KioskSending';
import RequestSending, { type SendingParams } from './RequestSending';

/** Sends what somebody has ordered for herself, on her own device or at a kiosk. */
export default class OrderSendingView extends React.Component<ScreenProps<SendingParams>> {
  override render() {
    const isKiosk = ApplicationManager.getInstance().getApplicationFocus() === ApplicationFocus.CUSTOMER_KIOSK;
    return isKiosk ? <KioskSending {...this.props} /> : <RequestSending {...this.props} />;
  }
}
