import React from 'react';
import { EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { session } from '@/foundation/texts/session';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';

const texts = textsOf(session);

/** Tells somebody whose session the server has ended why the sign-in screen came up. */
export default class SessionRefreshRetryOverlay extends ManagedComponent<{ isLost: boolean }> {
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  override componentDidMount() {
    this.listen(EventType.USER_SESSION_LOST, this.explain);
    // The event came before anything was drawn.
    if (this.props.isLost) this.later(0, this.explain);
  }

  private explain = () => this.dialog.current?.present({ title: texts.session_ended });

  override render() {
    return <DialogComponent ref={this.dialog} />;
  }
}
