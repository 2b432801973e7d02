/*
 * Shows the fields of a postal address and keeps the address being typed in its own state. Each
 * edit runs from bind() through change(), which stores a new copy and reports it to the parent.
 * The address prop is read once, when the component is built; a later address has to come in
 * through setAddress(). A parent therefore holds a ref, both to set the address and to ask
 * isValid() and getAddress().
 */
import React from 'react';
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import { Address } from '@/models/places/Address';
import { Country } from '@/models/places/Country';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import PressField from '@/ui/controls/PressField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Pair from '@/ui/parts/Pair';
import SelectorCountryComponent from '@/ui/sheets/SelectorCountryComponent';

const texts = textsOf(addressWords);

interface AddressInputProps {
  /** What the form begins with. */
  address?: Address;
  onAddressChanged?: (address: Address) => void;
  /** After the last field. */
  onSubmit?: () => void;
  testIDPrefix: string;
}

type Line = 'firstLine' | 'secondLine' | 'postalCode' | 'city' | 'state';
/**
 * Gives the order in which fields are checked and in which the return key walks through them, so
 * it has to match the order in render().
 */
const order: Line[] = ['firstLine', 'secondLine', 'postalCode', 'city', 'state'];

/** The fields of a postal address. It holds a copy of its own, which follows every key. */
class AddressInputComponent extends BaseComponent<AddressInputProps, { address: Address }> {
  /**
   * Copied, so that typing leaves the parent's object as it was.
   */
  override state = { address: (this.props.address ?? new Address()).copyWith() };
  private inputs = Object.fromEntries(
    order.map(line => [line, React.createRef<InstanceType<typeof TextInputComponent>>()]),
  ) as Record<Line, React.RefObject<InstanceType<typeof TextInputComponent> | null>>;
  private countries = React.createRef<SelectorCountryComponent>();

  /** Asks every field, so that each marks itself; the first wrong one gets the focus. */
  isValid() {
    // A field that is not mounted counts as right. If firstLine and city both fail, wrong is
    // ['firstLine', 'city'] and firstLine gets the focus.
    const wrong = order.filter(line => this.inputs[line].current && !this.inputs[line].current.isValid());
    if (wrong.length) this.inputs[wrong[0]].current?.focus();
    return !wrong.length;
  }

  focus() {
    this.inputs.firstLine.current?.focus();
  }

  /**
   * Does not call onAddressChanged: the parent is not told of what it has set itself.
   */
  setAddress(address: Address) {
    this.setState({ address: address.copyWith() });
  }

  /**
   * This is the object in the state, not a copy. Whoever wants to change it copies it first.
   */
  getAddress() {
    return this.state.address;
  }

  /** What a country calls its parts. */
  getSublocalityType() {
    // The code is compared in lower case. Without a country the answer is 'province'.
    return this.state.address.country?.isoCode2 === 'us' ? 'state' : 'province';
  }

  /**
   * The new address goes to the parent directly, because this.state still holds the old one right
   * after setState().
   */
  private change(changes: Partial<Address>) {
    const address = this.state.address.copyWith(changes);
    this.setState({ address });
    this.props.onAddressChanged?.(address);
  }

  /**
   * After 'postalCode' at 2 comes order[3], 'city'. After 'state' at 4, order[5] is undefined and
   * the form is submitted.
   */
  private next(line: Line) {
    const following = order[order.indexOf(line) + 1];
    if (following) this.inputs[following].current?.focus();
    else this.props.onSubmit?.();
  }

  /**
   * An unset line becomes an empty text, which keeps the input controlled. With 'submit' the
   * keyboard stays up while next() moves the focus.
   */
  private bind = (line: Line) => ({
    ref: this.inputs[line],
    value: this.state.address[line] ?? '',
    // What the map service has written of the old one would win over it.
    onChangeText: (text: string) => this.change({ [line]: text, formatted: null }),
    onSubmitEditing: () => this.next(line),
    submitBehavior: 'submit' as const,
    autoCorrect: false,
    testID: `${this.props.testIDPrefix}-${line}`,
  });

  override render() {
    const { testIDPrefix } = this.props;
    // An empty Country stands in for none, so that its id and code can be read below without
    // asking for null each time.
    const country = this.state.address.country ?? new Country();
    const region = this.getSublocalityType() === 'state' ? texts.address_state : texts.address_province;
    return (
      <>
        <TextInputComponent {...this.bind('firstLine')} placeholder={texts.address_street} required />
        <TextInputComponent {...this.bind('secondLine')} placeholder={texts.address_flat} />
        <Pair shortFirst>
          <TextInputComponent {...this.bind('postalCode')} placeholder={texts.address_zip} />
          <TextInputComponent {...this.bind('city')} placeholder={texts.address_city} required />
        </Pair>
        <Pair>
          <TextInputComponent {...this.bind('state')} placeholder={region} />
          <PressField
            text={country.isoCode2 ? country.getName() : ''}
            placeholder={texts.address_country}
            onPress={() => this.countries.current?.present()}
            testID={`${testIDPrefix}-country`}
          />
        </Pair>
        <SelectorCountryComponent
          ref={this.countries}
          country={country.isoCode2 ? country : null}
          onCountrySelected={chosen => chosen.id !== country.id && this.change({ country: chosen, formatted: null })}
          testID={`${testIDPrefix}-countries`}
        />
      </>
    );
  }
}

export default withAppearance(AddressInputComponent);
