import React from 'react';
import { ScrollView, View } from 'react-native';
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import { Address } from '@/models/places/Address';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ActionBar from '@/ui/controls/ActionBar';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';

const texts = textsOf(addressWords);

type Line = 'firstLine' | 'secondLine' | 'postalCode' | 'city' | 'state';

/** What to do with an address: keep it as it is now, or take it away. */
export type AddressAnswer = { saved: Address } | { removed: Address };

/** Asks for a postal address, new or known. */
class AddressSheet extends AnswerSheet<object, Address | null, AddressAnswer, { address: Address }> {
  override state = { address: new Address() };
  private street = React.createRef<InstanceType<typeof TextInputComponent>>();

  protected override opened(address: Address | null) {
    const country = ApplicationManager.getInstance().getCountry();
    this.setState({ address: address ?? new Address().copyWith({ country }) });
  }

  protected override look(address: Address | null) {
    return {
      snapPoints: ['100%' as const],
      label: address ? texts.address_edit : texts.address_add,
      testID: 'customer-address',
    };
  }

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
    if (this.street.current?.isValid()) this.answer({ saved: this.state.address });
  };

  protected override content(known: Address | null) {
    return (
      <View style={this.theme.flex_1}>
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
