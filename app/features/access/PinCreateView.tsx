/*
 * Takes the first entry of a new PIN and passes it on, with the member, to the confirm screen.
 * Nothing is saved here.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { pin as pinTexts } from '@/foundation/texts/pin';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { MemberPinScreen } from './MemberPinScreen';

const texts = textsOf(pinTexts);

/** For a member who has no PIN yet. */
class PinCreateView extends MemberPinScreen {
  about() {
    return { text: texts.pin_create, testID: 'pin-create' };
  }

  handleOnPressContinue = (pin: string) => {
    // The digits are already in the argument, so the pad can be emptied first. Whoever comes back
    // from the confirm screen starts afresh.
    this.entry.current?.clear();
    return navigate(this.props.navigation, Screens.USER_PIN_CONFIRM, {
      businessUserSerialized: this.member.getSerialized(),
      pin,
    });
  };
}

export default withAppearance(PinCreateView);
