/*
 * Asks for a name and hands it, with the phone number from the route, to continueAfterKioskName,
 * which takes the visit further. Skipping and continuing share goOn, and an empty name is the sign
 * that none was given.
 */
import { continueAfterKioskName } from '@/features/checkout/kiosk/kioskCustomer';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { KioskStep } from './KioskStep';

const texts = textsOf(kioskVisit);

interface Params {
  /**
   * Still in its written form; this screen passes it on without reading it.
   */
  draftPhoneSerialized: string | null;
}

/** Under which name somebody's order will be called out. */
class CustomerKioskNameView extends KioskStep<Params, { name: string }> {
  override state = { name: '' };

  private goOn(name: string) {
    const { workstation, draftPhoneSerialized } = this.params;
    return continueAfterKioskName(this.props.navigation, workstation, this, draftPhoneSerialized, name);
  }

  handleOnPressContinue = () => {
    const name = this.state.name.trim();
    // A name of spaces only is trimmed to nothing and stops here. Otherwise it would pass for a
    // skipped question, since both would hand over an empty text.
    if (name) void this.goOn(name);
  };

  override render() {
    const { name } = this.state;
    return this.frameStep(
      {
        title: texts.kiosk_enter_name_title,
        text: texts.kiosk_enter_name_text,
        testID: 'customer-kiosk-name',
        // The empty name is meant here, so it goes to goOn directly and past the check.
        onSkip: () => this.goOn(''),
        isReady: name.trim() !== '',
        onContinue: this.handleOnPressContinue,
      },
      <TextInputComponent
        {...this.typeInto(typed => this.setState({ name: typed }), this.handleOnPressContinue)}
        value={name}
        placeholder={texts.kiosk_name}
        autoCapitalize="words"
        testID="customer-kiosk-name-field"
      />,
    );
  }
}

export default withAppearance(CustomerKioskNameView);
