/*
 * Asks for the phone number and passes the answer, known to nobody or left out, to the checkout
 * code that decides what follows.
 */
import { continueAfterKioskPhone } from '@/features/checkout/kiosk/kioskCustomer';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { withAppearance } from '@/ui/base/BaseComponent';
import { KioskPhoneStep } from './KioskPhoneStep';

const texts = textsOf(kioskVisit);

/** The first question of most kiosks. With the number of nobody she becomes a new customer. */
class CustomerKioskPhoneView extends KioskPhoneStep {
  protected about() {
    return { title: texts.kiosk_enter_phone_title, text: texts.kiosk_know_you, testID: 'customer-kiosk-phone' };
  }

  protected goOn(phoneNumber: PhoneNumber | null) {
    // A skipped number stays null here. Stringifying it directly would give the text "null", which
    // counts as a present draft.
    const draft = phoneNumber && JSON.stringify(phoneNumber);
    return continueAfterKioskPhone(this.props.navigation, this.params.workstation, this, draft, phoneNumber);
  }
}

export default withAppearance(CustomerKioskPhoneView);
