/*
 * Edits one postal address in a full-height sheet and answers with it saved or removed. Opening it
 * copies the question into the owner and the state, the fields write to the state, and the buttons
 * build the answer. Before the answer is accepted it is stored for its owner, and a failure is
 * shown in a dialog over the form.
 */
import React from 'react';
import { ScrollView, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import { Address } from '@/models/places/Address';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ActionBar from '@/ui/controls/ActionBar';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { type AddressOwner, storeAddress } from './storeAddress';

const texts = textsOf(addressWords);

/**
 * The parts that can be typed. Each name serves as key of the address and as the end of the
 * field's test ID, so the two stay in step.
 */
type Line = 'firstLine' | 'secondLine' | 'postalCode' | 'city' | 'state';

/** What to do with an address: keep it as it is now, or take it away. */
export type AddressAnswer = { saved: Address } | { removed: Address };

interface Question {
  /** None yet: a new one. */
  address: Address | null;
  /** Whose it is. Without an owner it is stored nowhere, and whoever asked keeps it. */
  owner?: AddressOwner;
}

/** Asks for a postal address, new or known, and stays open until it is stored: nothing has to be typed again. */
class AddressSheet extends AnswerSheet<object, Question, AddressAnswer, { address: Address }> {
  /**
   * Only a placeholder until the sheet is opened, when the address in question replaces it.
   */
  override state = { address: new Address() };
  private owner?: AddressOwner;
  private street = React.createRef<InstanceType<typeof TextInputComponent>>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  /**
   * Runs for each question, so neither the owner nor the typed text of an earlier one lingers.
   */
  protected override opened({ address, owner }: Question) {
    this.owner = owner;
    const country = ApplicationManager.getInstance().getCountry();
    // Only a new address gets the country of the application; a known one keeps its own, and no
    // field here changes it.
    this.setState({ address: address ?? new Address().copyWith({ country }) });
  }

  /** Whoever asked gets the address as it was stored. */
  protected override async accepts(answer: AddressAnswer) {
    // Accepted without any request, so the answer carries the address just as it was typed.
    if (!this.owner) return true;
    try {
      const stored = await storeAddress(this.owner, answer);
      // The answer object itself is changed, so the caller's callback reads the stored address
      // from it. A removal has nothing to replace.
      if ('saved' in answer) answer.saved = stored;
      return true;
    } catch (failure) {
      error('AddressSheet/accepts', failure);
      this.dialog.current?.present({ title: connectionErrorTitle(failure) });
      // Refuses the answer, which leaves the typed text in the state for another try.
      return false;
    }
  }

  protected override look({ address }: Question) {
    return {
      snapPoints: ['100%' as const],
      label: address ? texts.address_edit : texts.address_add,
      testID: 'customer-address',
    };
  }

  /**
   * Ties one field to its line of the address. Typing a new city, for example, replaces city and
   * clears the formatted text and both coordinates, while the other lines stay. The update starts
   * from the latest state, so quick changes to two fields do not undo each other.
   */
  private bind = (line: Line) => ({
    value: this.state.address[line] ?? '',
    // The place on the map and the geocoder's line belonged to what stood here before.
    onChangeText: (text: string) =>
      this.setState(({ address }) => ({
        address: address.copyWith({ [line]: text, formatted: null, latitude: null, longitude: null }),
      })),
    testID: `customer-address-${line}`,
  });

  handleOnPressSave = () => {
    // The street is the only required field, so it alone is checked; while it is invalid, or not
    // mounted, nothing is answered.
    if (this.street.current?.isValid()) this.answer({ saved: this.state.address });
  };

  /**
   * Title and delete button depend on the address in the question, not on the edited one in the
   * state, so typing does not turn a new address into a known one.
   */
  protected override content({ address: known }: Question) {
    return (
      <View style={this.theme.flex_1}>
        <DialogComponent ref={this.dialog} />
        <HeaderComponent
          title={known ? texts.address_edit : texts.address_add}
          close
          onPressClose={this.dismiss}
          backTestID="customer-address-close"
        />
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={this.theme.tablet_center}
          keyboardShouldPersistTaps="handled"
        >
          <Section fields>
            <TextInputComponent
              {...this.bind('firstLine')}
              ref={this.street}
              placeholder={texts.address_street}
              required
              autoFocus
            />
            <TextInputComponent {...this.bind('secondLine')} placeholder={texts.address_flat} />
            <Pair shortFirst>
              <TextInputComponent {...this.bind('postalCode')} placeholder={texts.address_zip} />
              <TextInputComponent {...this.bind('city')} placeholder={texts.address_city} />
            </Pair>
            <TextInputComponent {...this.bind('state')} placeholder={texts.address_state} />
          </Section>
        </ScrollView>
        <ActionBar
          main={{ title: texts.word_save, onPress: this.handleOnPressSave, testID: 'customer-address-save' }}
          other={
            known
              ? {
                  title: texts.word_delete,
                  // Hands over the address as it came with the question, so unsaved typing has no
                  // part in the removal.
                  onPress: () => this.answer({ removed: known }),
                  testID: 'customer-address-delete',
                }
              : undefined
          }
        />
      </View>
    );
  }
}

export default withAppearance(AddressSheet);
