import React from 'react';
import { EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { session } from '@/foundation/texts/session';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import { NavigationState } from '../navigation/NavigationState';
import { isStation } from '../session/station';

const texts = textsOf(session);

/** Tells why the sign-in screen came up: the server has ended the session, or this screen still waits for an account. */
export default class SessionRefreshRetryOverlay extends ManagedComponent<{ isLost: boolean }> {
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  override componentDidMount() {
    this.listen(EventType.USER_SESSION_LOST, this.explain);
    this.listen(EventType.NAVIGATION_STATE_CHANGED, navigationState => {
      if (navigationState === NavigationState.WELCOME && isStation()) this.explain();
    });
    // The event came before anything was drawn.
    if (this.props.isLost) this.later(0, this.explain);
  }

  private explain = () =>
    this.dialog.current?.present({ title: isStation() ? texts.session_station_ended : texts.session_ended });

  override render() {
    return <DialogComponent ref={this.dialog} />;
  }
}
