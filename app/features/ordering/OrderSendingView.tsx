import React from 'react';
import { isKiosk } from '@/shell/session/station';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import KioskSending from './kiosk/KioskSending';
import RequestSending, { type SendingParams } from './RequestSending';

/** Sends what somebody has ordered for herself, on her own device or at a kiosk. */
export default class OrderSendingView extends React.Component<ScreenProps<SendingParams>> {
  override render() {
    return isKiosk() ? <KioskSending {...this.props} /> : <RequestSending {...this.props} />;
  }
}
