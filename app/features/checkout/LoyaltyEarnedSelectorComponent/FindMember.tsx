/*
 * Finds the customer who is to get the points, in up to two steps. A phone number is searched
 * first: one match is handed to the parent at once, several are listed to choose from, and none
 * leads to a field for the name, with which a new member is added under the same number. The
 * matches in the state alone decide which step is drawn. Giving the points is left to the parent,
 * which reports through its loading prop that it is at work.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { customerRow, listed } from '@/features/customers/customerRow';
import { error } from '@/foundation/logs/errors';
import { connectionErrorReason } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import type { Customer } from '@/models/customers/Customer';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import type { Field } from '@/ui/controls/Field';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { addMember, findMembers } from '../charge/collectPoints';

const texts = textsOf(loyalty);

interface FindMemberProps {
  /** Several records that one card belongs to. */
  matches: Customer[] | null;
  /** The customer is being given her points. */
  loading: boolean;
  /**
   * Called with one customer, whether she was found, chosen from the list or newly added.
   */
  onFound: (customer: Customer) => void;
}

interface State {
  /**
   * Kept after the search, because createCustomer needs the number again when only the name is on
   * screen.
   */
  phoneNumber: PhoneNumber;
  /** Who has the number; none: she is new, and is asked for her name. */
  matches: Customer[] | null;
  name: string;
  isBusy: boolean;
  problem: string | null;
}

const styles = (colors: Palette) => ({
  container: { alignSelf: 'stretch', gap: 12 },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText, textAlign: 'center' },
  problem: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.destructive, textAlign: 'center' },
});

/** Asks for a phone number, and for the name of whoever is new. */
class FindMember extends BaseComponent<FindMemberProps, State> {
  /**
   * The matches are taken from the props once, when the component is made. A parent that gets a
   * list later has to mount it anew, for instance with another key, or the list is not shown.
   */
  override state: State = {
    phoneNumber: new PhoneNumber(),
    matches: this.props.matches,
    name: '',
    isBusy: false,
    problem: null,
  };
  /**
   * Shared by the phone and the name field. Only one of them is drawn at a time, so it points to
   * the one that has to be valid now.
   */
  private field = React.createRef<any>() as React.RefObject<Field | null>;

  /**
   * Runs a search or a creation with the same guard, busy mark and error handling, so neither has
   * to catch anything itself. The operation is only a name for the log.
   */
  private async work(operation: string, run: () => Promise<void>) {
    // Submitting from the keyboard does not go through the button, so the guard has to be here as
    // well. With no field on screen the ref is null, and that counts as not valid.
    if (this.state.isBusy || this.props.loading || !this.field.current?.isValid()) return;
    this.setState({ isBusy: true, problem: null });
    try {
      await run();
    } catch (failure) {
      error(`LoyaltyEarnedSelectorComponent/${operation}`, failure);
      this.setState({ problem: connectionErrorReason(failure) });
    }
    // Outside the try block, so the button is released after a failure too and the same input can
    // be sent again.
    this.setState({ isBusy: false });
  }

  searchByPhone = () =>
    this.work('searchByPhone', async () => {
      // 1 match goes straight to the parent, 0 leaves an empty list and so brings up the name
      // field, and 2 or more bring up the list.
      const matches = await findMembers(this.state.phoneNumber);
      if (matches.length === 1) this.props.onFound(matches[0]);
      else this.setState({ matches });
    });

  /**
   * The check in work() now concerns the name, as that is the field on screen; the number passed
   * its own check before the search. What onFound returns is passed on, so if that is a promise,
   * the busy mark lasts until it settles.
   */
  createCustomer = () =>
    this.work('createCustomer', async () =>
      this.props.onFound(await addMember(this.state.name, this.state.phoneNumber)),
    );

  private renderPhone() {
    return (
      <>
        <Text style={this.styles.text}>{texts.loyalty_popup_offer}</Text>
        <PhoneNumberComponent
          ref={this.field as React.Ref<any>}
          phoneNumber={this.state.phoneNumber}
          onChange={phoneNumber => this.setState({ phoneNumber })}
          required
          onSubmitEditing={this.searchByPhone}
          testID="loyalty-earned-phone"
        />
        <ButtonComponent
          title={texts.loyalty_popup_give}
          onPress={this.searchByPhone}
          loading={this.state.isBusy || this.props.loading}
          testID="loyalty-earned-find"
        />
      </>
    );
  }

  private renderName() {
    return (
      <>
        <Text style={this.styles.text}>{texts.loyalty_popup_new}</Text>
        <TextInputComponent
          ref={this.field as React.Ref<any>}
          value={this.state.name}
          onChangeText={name => this.setState({ name })}
          placeholder={texts.loyalty_popup_name}
          required
          autoFocus
          autoCapitalize="words"
          onSubmitEditing={this.createCustomer}
          testID="loyalty-earned-name"
        />
        <ButtonComponent
          title={texts.loyalty_popup_give}
          onPress={this.createCustomer}
          loading={this.state.isBusy || this.props.loading}
          testID="loyalty-earned-create"
        />
      </>
    );
  }

  /**
   * Pressing a row goes to the parent directly and not through work(), which would refuse it for
   * want of a field.
   */
  private renderMatches(matches: Customer[]) {
    return (
      <>
        <Text style={this.styles.text}>{texts.loyalty_popup_several}</Text>
        <View>
          {listed(matches).map(entry => (
            <React.Fragment key={entry.id}>
              {customerRow(entry, {
                onPress: () => this.props.onFound(entry.customer),
                testID: 'loyalty-earned-match',
              }).renderComponent()}
            </React.Fragment>
          ))}
        </View>
      </>
    );
  }

  /**
   * Null and an empty list mean different things here: null is "not searched yet" and asks for the
   * number, an empty list is "nobody has it" and asks for the name.
   */
  override render() {
    const { matches, problem } = this.state;
    return (
      <View style={this.styles.container}>
        {!!problem && <Text style={this.styles.problem}>{problem}</Text>}
        {!matches && this.renderPhone()}
        {matches?.length === 0 && this.renderName()}
        {!!matches?.length && this.renderMatches(matches)}
      </View>
    );
  }
}

export default withAppearance(FindMember, styles);
