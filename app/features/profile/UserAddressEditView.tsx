/*
 * Reuses the onboarding address form for somebody who already has an account: when the form goes
 * on, listeners are told that the user was updated and the screen goes back.
 */
import { PersonalAddress } from '@/features/onboarding/PersonalAddressView';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { withAppearance } from '@/ui/base/BaseComponent';

/** Where somebody has moved. */
class UserAddressEditView extends PersonalAddress {
  protected override goOn() {
    EventManager.getInstance().dispatchEvent(EventType.USER_CHANGED, { action: EventAction.UPDATE });
    this.props.navigation.goBack();
  }
  protected override wayOut() {
    return undefined;
  }
}

export default withAppearance(UserAddressEditView);
