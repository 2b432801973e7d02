/*
 * Asks for an email address and then creates the customer from it together with the name and phone
 * number brought by the route. Continuing and skipping both end in goOn; they differ only in
 * whether an address goes along.
 */
import React from 'react';
import { createNewKioskCustomerAndWelcome, readDraftPhone } from '@/features/checkout/kiosk/kioskCustomer';
import { validateEmail } from '@/foundation/format/names';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { emailProps } from '@/ui/controls/emailProps';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { KioskStep } from './KioskStep';

const texts = textsOf(kioskVisit);

interface Params {
  /**
   * Phone number and name were given earlier and are only carried through this screen; nothing is
   * stored until goOn.
   */
  draftPhoneSerialized: string | null;
  draftName: string;
}

/** The last question: with its answer she becomes a customer of the shop. */
class CustomerKioskEmailView extends KioskStep<Params, { email: string }> {
  override state = { email: '' };
  private field = React.createRef<InstanceType<typeof TextInputComponent>>();

  /**
   * Null means that no address was given; the customer is created all the same.
   */
  private goOn(email: string | null) {
    const { workstation, draftPhoneSerialized, draftName: fullName } = this.params;
    const phoneNumber = readDraftPhone(draftPhoneSerialized);
    return createNewKioskCustomerAndWelcome(this.props.navigation, workstation, this, { fullName, email, phoneNumber });
  }

  handleOnPressContinue = () => {
    const email = this.state.email.trim();
    // An address that fails the check goes nowhere. Asking the field whether it is valid makes it
    // mark itself, and its answer is not needed.
    if (validateEmail(email)) void this.goOn(email);
    else this.field.current?.isValid();
  };

  override render() {
    const { email } = this.state;
    return this.frameStep(
      {
        title: texts.kiosk_enter_email_title,
        text: texts.kiosk_know_you,
        testID: 'customer-kiosk-email',
        continueID: 'customer-kiosk-email-press-continue-4',
        // Skips the address but not the customer.
        onSkip: () => this.goOn(null),
        isReady: email.trim() !== '',
        onContinue: this.handleOnPressContinue,
      },
      <TextInputComponent
        {...emailProps()}
        {...this.typeInto(typed => this.setState({ email: typed }), this.handleOnPressContinue)}
        ref={this.field}
        value={email}
        testID="customer-kiosk-email-press-continue"
      />,
    );
  }
}

export default withAppearance(CustomerKioskEmailView);
