/*
 * Finds a customer by typed number or scanned card and hands her to the recognition that
 * KioskPhoneStep provides. Typed numbers run through the lookup of the base class, while a card
 * arrives as an event after the code verifier was opened from the extra button. Both end in
 * recognize, which goes on with a single match and lists several. Whoever is not found by number,
 * or gives none, is led on to enter her details.
 */
import { findScanned } from '@/features/customers/platformCards';
import { type EventPayload, EventType } from '@/foundation/EventManager';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { KioskPhoneStep } from './KioskPhoneStep';
import { askForDetails } from './visit';

const texts = textsOf(kioskVisit);

/** Where a shop gives points: regulars are found by their number or card, and others can join. */
class CustomerKioskPersonSearchView extends KioskPhoneStep {
  protected about() {
    return { title: texts.kiosk_search_title, text: texts.kiosk_search_text, testID: 'customer-kiosk-person-search' };
  }

  override componentDidMount() {
    // The base class starts the delayed focus of the number field here, and without this call the
    // override would drop it.
    super.componentDidMount();
    this.listen(EventType.CODE_VERIFIER_CHANGED, this.handleCodeVerifierChanged);
  }

  protected goOn(phoneNumber: PhoneNumber | null) {
    const { workstation } = this.params;
    if (!phoneNumber) return askForDetails(this.props.navigation, workstation);
    // Route params carry the number as JSON text instead of the model object.
    const draftPhoneSerialized = JSON.stringify(phoneNumber);
    return navigate(this.props.navigation, Screens.CUSTOMER_KIOSK_DETAIL, { workstation, draftPhoneSerialized });
  }

  handleCodeVerifierChanged = async (payload: EventPayload<'CODE_VERIFIER_CHANGED'>) => {
    const matches = await findScanned(payload);
    // Nothing is shown when findScanned gives no matches at all. The dialog is for matches whose
    // customer list is empty, because recognize answers false just then.
    if (matches && !this.recognize(matches.customers))
      this.dialogComponent.current?.present({ title: texts.kiosk_card_unknown });
  };

  protected override renderOther() {
    return (
      <ButtonComponent
        title={texts.kiosk_scan_card}
        inverse
        onPress={() =>
          navigate(this.props.navigation, Screens.CODE_VERIFIER, { mode: CodeVerifierMode.CUSTOMER_SALE_VERIFIER })
        }
        style={this.styles.other}
        buttonStyle={this.styles.other_button}
        testID="customer-kiosk-person-search-scan"
      />
    );
  }
}

export default withAppearance(CustomerKioskPersonSearchView, () => ({
  other: { width: '100%', height: 56, marginTop: 24, marginBottom: 24 },
  other_button: { height: 56 },
}));
