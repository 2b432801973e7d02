/*
 * Asks a new customer for name, phone number and email on a single page and creates the customer
 * from them. Every field writes into the state through change, and continuing first lets the
 * fields check themselves, then passes on tidied values. Skipping takes the other road: it goes to
 * askForDetails and creates nobody here.
 */
import React from 'react';
import { createNewKioskCustomerAndWelcome, readDraftPhone } from '@/features/checkout/kiosk/kioskCustomer';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { noteTouch } from '@/shell/root/touches';
import { withAppearance } from '@/ui/base/BaseComponent';
import { emailProps } from '@/ui/controls/emailProps';
import type { Field } from '@/ui/controls/Field';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { KioskStep } from './KioskStep';
import { askForDetails } from './visit';

const texts = textsOf(kioskVisit);

interface Params {
  /**
   * The phone number travels between screens as text and is read back with readDraftPhone.
   */
  draftPhoneSerialized: string | null;
}

interface State {
  name: string;
  phoneNumber: PhoneNumber | null;
  email: string;
}

/** Whoever joins says it all on one page. */
class CustomerKioskDetailView extends KioskStep<Params, State> {
  /**
   * A number given on an earlier screen is already filled in; name and email start empty.
   */
  override state: State = { name: '', phoneNumber: readDraftPhone(this.params.draftPhoneSerialized), email: '' };
  /**
   * The order matters: render takes these apart as name, phone and email.
   */
  private fields = [React.createRef<Field>(), React.createRef<Field>(), React.createRef<Field>()];

  /**
   * Typing is reported as a touch, to the same module whose touches the main kiosk screen watches.
   * React merges the partial state, so the cast loses nothing and the other fields keep their
   * values.
   */
  private change(state: Partial<State>) {
    noteTouch();
    this.setState(state as State);
  }

  /**
   * The list is mapped in full before it is searched, so all three fields get to show their own
   * error; stopping at the first bad one would leave the rest unmarked. A field that is not
   * mounted answers undefined and does not block.
   */
  handleOnPressContinue = () => {
    // Each of them marks itself.
    if (this.fields.map(({ current }) => current?.isValid()).includes(false)) return;
    // Blanks never reach the customer: an email of spaces only becomes null, and so does a phone
    // number without digits.
    const { name, phoneNumber, email } = this.state;
    void createNewKioskCustomerAndWelcome(this.props.navigation, this.params.workstation, this, {
      fullName: name.trim(),
      email: email.trim() || null,
      phoneNumber: phoneNumber?.digits ? phoneNumber : null,
    });
  };

  override render() {
    const { name, phoneNumber, email } = this.state;
    const [nameField, phoneField, emailField] = this.fields;
    // The customer before her is nobody's suggestion.
    const plain = {
      textStyle: this.styles.field,
      style: this.styles.line,
      autoCorrect: false,
      autoComplete: 'off',
    } as const;
    return this.frameStep(
      {
        title: texts.kiosk_join_title,
        text: texts.kiosk_join_text,
        testID: 'customer-kiosk-detail',
        // Nothing typed here is passed along.
        onSkip: () => askForDetails(this.props.navigation, this.params.workstation),
        isReady: name.trim() !== '',
        onContinue: this.handleOnPressContinue,
      },
      <>
        <TextInputComponent
          {...plain}
          ref={nameField as never}
          value={name}
          onChangeText={typed => this.change({ name: typed })}
          placeholder={texts.kiosk_name}
          required
          autoFocus
          autoCapitalize="words"
          maxLength={100}
          testID="customer-kiosk-detail-name"
        />
        <PhoneNumberComponent
          {...plain}
          ref={phoneField as never}
          phoneNumber={phoneNumber}
          onChange={typed => this.change({ phoneNumber: typed })}
          testID="customer-kiosk-detail-phone"
        />
        <TextInputComponent
          {...plain}
          {...emailProps()}
          ref={emailField as never}
          value={email}
          onChangeText={typed => this.change({ email: typed })}
          maxLength={100}
          onSubmitEditing={this.handleOnPressContinue}
          testID="customer-kiosk-detail-email"
        />
      </>,
    );
  }
}

export default withAppearance(CustomerKioskDetailView, () => ({ line: { marginBottom: 24 } }));
