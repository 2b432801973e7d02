/*
 * Signs the picked member in with her PIN, using the pad and the failure handling of
 * MemberPinScreen. It adds a link below the pad for a forgotten PIN, whose outcome depends on the
 * role of that member.
 */
import { hasManagerRights } from '@/foundation/permissions';
import { textsOf } from '@/foundation/texts/Localization';
import { pin as pinTexts } from '@/foundation/texts/pin';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import { MemberPinScreen } from './MemberPinScreen';

const texts = textsOf(pinTexts);

/** Opens the till for the member who was picked. */
class PinAccessView extends MemberPinScreen {
  about() {
    return { text: texts.pin_enter, testID: 'pin-access' };
  }

  /**
   * The ids come from the member in the route params and not from the session, so the PIN is
   * checked against the person who was picked.
   */
  handleOnPressContinue = (pin: string) => {
    const { businessId, userId } = this.member;
    return this.act('PinAccessView/handleOnPressContinue', () =>
      ApplicationManager.getInstance().loginWithPin(businessId, userId, pin),
    );
  };

  handleOnPressForgotten = () => {
    // Judges the role of the picked member, not of whoever holds the device. With manager rights
    // she gets only a dialog; anybody else goes on to the restore screen, which is handed the
    // member in serialized form.
    if (hasManagerRights(this.member.role))
      return this.dialogComponent.current?.present({ title: texts.pin_of_manager });
    return navigate(this.props.navigation, Screens.USER_PIN_RESTORE, {
      businessUserSerialized: this.member.getSerialized(),
    });
  };

  override renderMore() {
    return (
      <LinkButtonComponent
        title={texts.pin_forgotten}
        onPress={this.handleOnPressForgotten}
        style={{ alignSelf: 'center' }}
        testID="pin-access-forgotten"
      />
    );
  }
}

export default withAppearance(PinAccessView);
