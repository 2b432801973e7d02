/*
 * Turns a phone number into a customer, or into a decision of the subclass about what comes next.
 * Pressing continue looks the number up, and recognize sorts the result: one match proceeds at
 * once, several are kept in the state and drawn as a list, and none leads to goOn. Subclasses
 * supply the texts and goOn, and may add another way in that feeds the same recognize. Editing the
 * number throws away a list that was found before.
 */
import React, { type ReactNode } from 'react';
import { proceedWithExistingKioskCustomer } from '@/features/checkout/kiosk/kioskCustomer';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { discreetName } from '@/foundation/format/names';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import { Customer, type CustomerSerialized } from '@/models/customers/Customer';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { noteTouch } from '@/shell/root/touches';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { KioskStep } from './KioskStep';

const texts = textsOf(kioskVisit);

/**
 * Time between mounting and focus. The ref is read when the time is up, so a field that is gone by
 * then is skipped.
 */
const FOCUS_MS = 400;
/** The country stands before the digits. */
const DIGITS_FROM = 132;

interface Params {
  customerSerialized?: CustomerSerialized | null;
}

interface State {
  phoneNumber: PhoneNumber | null;
  /** Several customers share the number, or the card. */
  found: Customer[];
}

/** Whoever gives the whole number of a customer is that customer. */
export abstract class KioskPhoneStep extends KioskStep<Params, State> {
  /**
   * Runs while the instance is being built, so begin may use the props but nothing that a subclass
   * sets up in its own fields.
   */
  override state: State = { phoneNumber: this.begin(), found: [] };
  private field = React.createRef<InstanceType<typeof PhoneNumberComponent>>();

  protected abstract about(): { title: string; text: string; testID: string };
  /** With a number that nobody here has, or that she shares; null when she does not say it. */
  protected abstract goOn(phoneNumber: PhoneNumber | null): unknown;
  /** Another way to say who she is. */
  protected renderOther(): ReactNode {
    return null;
  }

  /**
   * A customer handed over in the params fills in her number. Otherwise the field starts empty.
   */
  private begin() {
    const { customerSerialized } = this.params;
    return customerSerialized ? new Customer().deserialize(customerSerialized).phoneNumber : null;
  }

  override componentDidMount() {
    this.later(FOCUS_MS, () => this.field.current?.focus());
  }

  /**
   * The sheet is read from its ref at the moment of the press, since it is there only after the
   * step has been drawn.
   */
  private proceed = (customer: Customer) =>
    proceedWithExistingKioskCustomer(
      customer,
      this.props.navigation,
      this.params.workstation,
      this.welcomeSelectorComponent.current,
    );

  /** Answers false when there is nobody. */
  protected recognize(found: Customer[]) {
    // Several matches only change the state, and the step waits for her to pick one. The answer is
    // still true, so callers must not go on by themselves.
    if (found.length > 1) this.setState({ found });
    else if (found.length) this.proceed(found[0]);
    return found.length > 0;
  }

  handleOnPressContinue = () => {
    const { phoneNumber } = this.state;
    // The keyboard's done key comes here too, past the disabled state of the button, so the digits
    // are checked again. The button asks only for digits, while the validity of the whole number
    // is asked of the field here.
    if (!phoneNumber?.digits || !this.field.current?.isValid()) return;
    void this.act(
      'KioskPhoneStep/handleOnPressContinue',
      () => CustomerManager.getInstance().retrieveCustomerByPhone(phoneNumber.getDigits()),
      found => {
        // The number is the one that was looked up, even if the field has changed while the answer
        // was on its way.
        if (!this.recognize(found)) this.goOn(phoneNumber);
      },
    );
  };

  private renderFound(testID: string) {
    const { found, phoneNumber } = this.state;
    // The list appears only after recognize has stored more than one customer. Its last row calls
    // goOn with the number in the state, which is null when a card led here and nothing was typed.
    if (!found.length) return null;
    return (
      <Section title={texts.kiosk_which_one}>
        {found.map(customer => (
          <OptionRowComponent
            key={customer.localId ?? customer.id}
            icon="account-outline"
            title={discreetName(customer.getFullName()) || texts.kiosk_welcome_you}
            onPress={() => this.proceed(customer)}
            testID={`${testID}-found`}
          />
        ))}
        <OptionRowComponent
          icon="account-plus-outline"
          title={texts.kiosk_somebody_else}
          onPress={() => this.goOn(phoneNumber)}
          testID={`${testID}-else`}
        />
      </Section>
    );
  }

  override render() {
    const { phoneNumber } = this.state;
    const about = this.about();
    return this.frameStep(
      {
        ...about,
        // Skipping passes null even when some digits are already typed.
        onSkip: () => this.goOn(null),
        isReady: !!phoneNumber?.digits,
        onContinue: this.handleOnPressContinue,
      },
      <>
        <PhoneNumberComponent
          ref={this.field}
          phoneNumber={phoneNumber}
          onChange={typed => {
            // Text from the keyboard is reported as a touch, so that somebody who types counts as
            // present.
            noteTouch();
            // The customers found belong to the former number and must go, or she could pick one
            // who does not match what she typed.
            this.setState({ phoneNumber: typed, found: [] });
          }}
          textStyle={[this.styles.field, { paddingLeft: DIGITS_FROM }]}
          // The customer before her is nobody's suggestion.
          autoComplete="off"
          returnKeyType="done"
          submitBehavior="submit"
          onSubmitEditing={this.handleOnPressContinue}
          testID={`${about.testID}-change-phone-number`}
        />
        {this.renderOther()}
        {this.renderFound(about.testID)}
      </>,
    );
  }
}
