/*
 * Shows a phone number as editable text beside its country, and hands the owner a `PhoneNumber`
 * when the number changes. The props fill the state at the start; from then on the state leads,
 * until the owner passes a record other than the one handed over last. Typing and choosing a
 * country both end in `keep`, which stores text and country and calls `onChange`. A text that
 * starts with a plus also sets off a lookup in the list of countries, which may change the country
 * a moment later.
 */
import React from 'react';
import { Image, type ImageSourcePropType, Text } from 'react-native';
import { getCountry } from '@/foundation/device';
import { formatPhoneNumer, formatTypedPhone, readPhone } from '@/foundation/format/phones';
import { textsOf } from '@/foundation/texts/Localization';
import { phone } from '@/foundation/texts/phone';
import { Country } from '@/models/places/Country';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { isLiteFocus } from '../base/LitePalette';
import '../parts/flags';
import SelectorCountryComponent from '../sheets/SelectorCountryComponent';
import type { Field } from './Field';
import styles, { liteStyles } from './PhoneNumberComponent.styles';
import TextInputComponent, { type TextInputComponentProps } from './TextInputComponent';
import { Touchable } from './Touchable';

const texts = textsOf(phone);

interface PhoneNumberProps
  extends Omit<TextInputComponentProps, 'value' | 'onChange' | 'onChangeText' | 'formatter' | 'onValidate' | 'start'> {
  phoneNumber?: PhoneNumber | null;
  /** Receives a new record at each change; its digits are null while there are none. */
  onChange: (phoneNumber: PhoneNumber) => void;
}

interface State {
  text: string;
  country: Country;
}

/** Most people who are written down live where the business is. */
const nearestCountry = () =>
  ApplicationManager.getInstance().getCountry() ??
  new Country().deserialize({ isoCode2: (getCountry() || 'us').toLowerCase() });

/**
 * Makes the state from a record. One without a usable country gets the nearest: the session's,
 * else one made from the device's code, else `us`. So there is a country to format by even when
 * `phoneNumber` is null.
 */
const read = (phoneNumber?: PhoneNumber | null): State => {
  const country = phoneNumber?.country?.isoCode2 ? phoneNumber.country : nearestCountry();
  return { country, text: formatPhoneNumer(country.isoCode2, phoneNumber?.getDigits()) };
};

/** A phone number with its country. A number typed or pasted with the country's code brings its country along. */
class PhoneNumberComponent extends BaseComponent<PhoneNumberProps, State> implements Field {
  override state = read(this.props.phoneNumber);
  private input = React.createRef<InstanceType<typeof TextInputComponent>>();
  private selector = React.createRef<SelectorCountryComponent>();
  /** What was handed over last: anything else comes from outside, as after a reset. */
  private told = this.props.phoneNumber;

  override componentDidUpdate(before: PhoneNumberProps) {
    const { phoneNumber } = this.props;
    // Compared by reference. An owner that stores what `onChange` gave it sends the same object
    // back, which equals `told`, so the text is not formatted anew in the midst of typing. A
    // different object replaces both text and country, even if its digits are the same.
    if (phoneNumber !== before.phoneNumber && phoneNumber !== this.told) this.setState(read(phoneNumber));
  }

  isValid() {
    // Before the input is mounted there is nothing to ask, and the number counts as not valid.
    return this.input.current?.isValid() ?? false;
  }
  focus() {
    this.input.current?.focus();
  }

  /**
   * The common way out for typing, for a followed code and for a new country with digits. The
   * digits are read from the text under the country given here, so both must belong together.
   */
  private keep(text: string, country: Country) {
    this.setState({ text, country });
    const { digits } = readPhone(country.isoCode2, text);
    // Set before `onChange` is called, because the owner may pass the record back at once and
    // `componentDidUpdate` compares it with this one. An empty string of digits becomes null.
    this.told = (this.props.phoneNumber ?? new PhoneNumber()).copyWith({ digits: digits || null, country });
    this.props.onChange(this.told);
  }

  handleOnChangeText = (typed: string) => {
    const { text, country } = this.state;
    // The typed text is kept at once under the present country, so the field does not wait for the
    // list of countries. The former text goes along to the formatter beside the new one.
    this.keep(formatTypedPhone(country.isoCode2, typed, text), country);
    if (typed.trim().startsWith('+')) this.followCode(typed);
  };

  /**
   * Looks for the country that a number with its own code belongs to. It is read with null for the
   * country, so the present one has no say, and an incomplete number changes nothing.
   */
  private async followCode(typed: string) {
    const { isPossible, callingCode, countryCode, digits } = readPhone(null, typed);
    if (!isPossible) return;
    // A list that fails to load counts as empty. The present country can then still match by its
    // calling code.
    const countries = await ApplicationManager.getInstance()
      .getCountries()
      .catch(() => []);
    // Read after the wait, not before it: by now the text may be another, and the digits are
    // compared so that an old answer does not overwrite it.
    const { text, country } = this.state;
    // The exact country goes first. Failing that, the calling code decides, with the present
    // country ahead of the list: where several share +1, a chosen Canada stays Canada.
    const named =
      countries.find(({ isoCode2 }) => isoCode2 === countryCode) ??
      [country, ...countries].find(({ phoneCode }) => phoneCode === callingCode);
    // She may have typed on meanwhile.
    if (named && readPhone(null, text).digits === digits) this.keep(formatPhoneNumer(named.isoCode2, digits), named);
  }

  /** Also once the list is there: its own record takes the place of one that had no more than its letters. */
  handleOnCountrySelected = (country: Country) => {
    const { text, country: before } = this.state;
    if (country.id === before.id) return;
    // Digits already there are read and formatted under the new country, and the owner is told.
    // With an empty field just the state changes; the owner gets the country with the next text
    // that is typed.
    if (text) this.keep(formatPhoneNumer(country.isoCode2, readPhone(country.isoCode2, text).digits), country);
    else this.setState({ country });
  };

  /**
   * `value` says that the text is wrong, not that it is right, hence the negation. It reads the
   * country from the state, so the same digits can pass in one country and fail in another.
   */
  private judge = (text: string) => ({
    value: !readPhone(this.state.country.isoCode2, text).isPossible,
    text: texts.phone_wrong,
  });

  renderCountry() {
    const { country } = this.state;
    const { editable = true, testID } = this.props;
    const lite = isLiteFocus();
    const flag = country.getFlag() as ImageSourcePropType | null;
    return (
      <Touchable
        style={[this.styles.country, lite && liteStyles.country]}
        disabled={!editable}
        accessibilityLabel={`${texts.phone_country}: ${country.getName()}`}
        onPress={() => this.selector.current?.present()}
        testID={testID && `${testID}-country`}
      >
        {flag ? (
          <Image source={flag} style={this.styles.flag} resizeMode="contain" />
        ) : (
          <Text style={[this.styles.code_text, lite && liteStyles.code_text]}>{country.isoCode2?.toUpperCase()}</Text>
        )}
        {!!country.phoneCode && (
          <Text style={[this.styles.code_text, lite && liteStyles.code_text]}>+{country.phoneCode}</Text>
        )}
      </Touchable>
    );
  }

  override render() {
    // `phoneNumber` and `onChange` are taken out because the input must not get them. The rest is
    // spread after the placeholder and keyboard settings, which an owner may thus replace, but
    // before the value and handlers, which it may not.
    const { phoneNumber, onChange, ...field } = this.props;
    const { text, country } = this.state;
    return (
      <>
        <TextInputComponent
          placeholder={texts.phone_number}
          keyboardType="phone-pad"
          autoComplete="tel"
          textContentType="telephoneNumber"
          {...field}
          ref={this.input}
          value={text}
          onValidate={this.judge}
          onChangeText={this.handleOnChangeText}
          start={this.renderCountry()}
          textStyle={[this.styles.digits, field.textStyle]}
        />
        <SelectorCountryComponent
          ref={this.selector}
          country={country}
          onCountrySelected={this.handleOnCountrySelected}
          testID={field.testID && `${field.testID}-countries`}
        />
      </>
    );
  }
}

export default withAppearance(PhoneNumberComponent, styles);
