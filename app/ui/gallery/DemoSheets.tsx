import React from 'react';
import { Text, View } from 'react-native';
import type { Owner } from '@/foundation/session';
import { AnswerSheet } from '../archetypes/AnswerSheet';
import { PickerSheet } from '../archetypes/PickerSheet';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import ButtonComponent from '../controls/ButtonComponent';
import TextInputComponent from '../controls/TextInputComponent';
import DialogComponent from '../dialogs/DialogComponent';
import DemoCustomerRow, { type DemoCustomer, demoCustomers } from './DemoCustomerRow';

class AmountSheet extends AnswerSheet<object, { max: number }, number, { text: string }> {
  override state = { text: '' };
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  protected override opened({ max }: { max: number }) {
    this.setState({ text: String(max) });
  }

  protected override accepts(amount: number) {
    if (amount > 0) return true;
    this.dialog.current?.present({ title: 'Type an amount.' });
    return false;
  }

  protected override look() {
    return { snapPoints: [300, '80%'], label: 'Amount', testID: 'gallery-amount' };
  }

  protected override content({ max }: { max: number }) {
    const confirm = () => this.answer(Number(this.state.text));
    return (
      <View style={this.styles.container}>
        <DialogComponent ref={this.dialog} />
        <Text style={this.styles.text}>Up to {max}. Drag the sheet up for more room.</Text>
        <TextInputComponent
          placeholder="Amount"
          value={this.state.text}
          onChangeText={text => this.setState({ text })}
          onSubmitEditing={confirm}
          autoFocus
          testID="gallery-amount-input"
        />
        <ButtonComponent title="Confirm" onPress={confirm} testID="gallery-amount-confirm" />
      </View>
    );
  }
}
export const DemoAmountSheet = withAppearance(AmountSheet, colors => ({
  container: { flex: 1, justifyContent: 'space-between', padding: 24, paddingTop: 8 },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
}));

const customers = demoCustomers(100_000);

class CustomerPicker extends PickerSheet<DemoCustomer> {
  about() {
    const texts = { title: 'Customer', empty: 'No customers yet' };
    return { name: 'CustomerPicker', ...texts, testID: 'gallery-picker', pageSize: 25 };
  }
  async fetch(_owner: Owner, search: string, from: number, limit: number) {
    const wanted = search.toLowerCase();
    const found = customers.filter(customer => this.words(customer).toLowerCase().includes(wanted));
    return found.slice(from, from + limit);
  }
  row(customer: DemoCustomer, choice: { selected: boolean; onPress: () => void }) {
    return new DemoCustomerRow({ customer, ...choice });
  }
  words({ name, email }: DemoCustomer) {
    return `${name} ${email}`;
  }
}
export const DemoCustomerPicker = withAppearance(CustomerPicker);

class SeveralCustomersPicker extends CustomerPicker {
  override about() {
    return { ...super.about(), title: 'Customers', several: true, testID: 'gallery-several' };
  }
}
export const DemoSeveralPicker = withAppearance(SeveralCustomersPicker);
