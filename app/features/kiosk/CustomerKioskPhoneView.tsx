import React from 'react';
import { continueAfterKioskPhone, proceedWithExistingKioskCustomer } from '@/features/checkout/kiosk/kioskCustomer';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { discreetName } from '@/foundation/format/names';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import { Customer, type CustomerSerialized } from '@/models/customers/Customer';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { noteTouch } from '@/shell/root/touches';
import { withAppearance } from '@/ui/base/BaseComponent';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { KioskStep } from './KioskStep';

const texts = textsOf(kioskVisit);

const FOCUS_MS = 400;
/** The country stands before the digits. */
const DIGITS_FROM = 132;

interface Params {
  customerSerialized?: CustomerSerialized | null;
}

interface State {
  phoneNumber: PhoneNumber | null;
  /** Several customers share the number. */
  found: Customer[];
}

/** Whoever gives the number of a customer is that customer; with another one she becomes a new one. */
class CustomerKioskPhoneView extends KioskStep<Params, State> {
  override state: State = { phoneNumber: this.begin(), found: [] };
  private field = React.createRef<InstanceType<typeof PhoneNumberComponent>>();

  private begin() {
    const { customerSerialized } = this.params;
    return customerSerialized ? new Customer().deserialize(customerSerialized).phoneNumber : null;
  }

  override componentDidMount() {
    this.later(FOCUS_MS, () => this.field.current?.focus());
  }

  private goOn(phoneNumber: PhoneNumber | null) {
    const draft = phoneNumber && JSON.stringify(phoneNumber);
    return continueAfterKioskPhone(this.props.navigation, this.params.workstation, this, draft, phoneNumber);
  }

  private proceed = (customer: Customer) =>
    proceedWithExistingKioskCustomer(
      customer,
      this.props.navigation,
      this.params.workstation,
      this.welcomeSelectorComponent.current,
    );

  handleOnPressContinue = () => {
    const { phoneNumber } = this.state;
    if (!phoneNumber?.digits || !this.field.current?.isValid()) return;
    void this.act(
      'CustomerKioskPhoneView/handleOnPressContinue',
      () => CustomerManager.getInstance().retrieveCustomerByPhone(phoneNumber.getDigits()),
      found => {
        if (found.length > 1) this.setState({ found });
        else if (found.length) this.proceed(found[0]);
        else void this.goOn(phoneNumber);
      },
    );
  };

  private renderFound() {
    const { found, phoneNumber } = this.state;
    if (!found.length) return null;
    return (
      <Section title={texts.kiosk_which_one}>
        {found.map(customer => (
          <OptionRowComponent
            key={customer.localId ?? customer.id}
            icon="account-outline"
            title={discreetName(customer.getFullName()) || texts.kiosk_welcome_you}
            onPress={() => this.proceed(customer)}
            testID="customer-kiosk-phone-found"
          />
        ))}
        <OptionRowComponent
          icon="account-plus-outline"
          title={texts.kiosk_somebody_else}
          onPress={() => this.goOn(phoneNumber)}
          testID="customer-kiosk-phone-else"
        />
      </Section>
    );
  }

  override render() {
    const { phoneNumber } = this.state;
    return this.frameStep(
      {
        title: texts.kiosk_enter_phone_title,
        text: texts.kiosk_know_you,
        testID: 'customer-kiosk-phone',
        onSkip: () => this.goOn(null),
        isReady: !!phoneNumber?.digits,
        onContinue: this.handleOnPressContinue,
      },
      <>
        <PhoneNumberComponent
          ref={this.field}
          phoneNumber={phoneNumber}
          onChange={typed => {
            noteTouch();
            this.setState({ phoneNumber: typed, found: [] });
          }}
          textStyle={[this.styles.field, { paddingLeft: DIGITS_FROM }]}
          // The customer before her is nobody's suggestion.
          autoComplete="off"
          returnKeyType="done"
          submitBehavior="submit"
          onSubmitEditing={this.handleOnPressContinue}
          testID="customer-kiosk-phone-field"
        />
        {this.renderFound()}
      </>,
    );
  }
}

export default withAppearance(CustomerKioskPhoneView);
