/*
 * Lets somebody choose a customer and hands that customer to a callback, with a question in
 * between if the tax number is absent or doubtful. present opens the picker, and its answer leads
 * either straight to send or to the action sheet. Both are reached through refs, so render has to
 * have mounted them first.
 */
import React from 'react';
import CustomerPicker, { type CustomerPickerProps } from '@/features/customers/CustomerPicker';
import { looksWrong } from '@/foundation/format/taxNumbers';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { Customer } from '@/models/customers/Customer';
import ActionSheet from '@/ui/archetypes/ActionSheet';

const texts = textsOf(orderRecords);

/**
 * Chooses the customer of whom the tax office is told next. It refuses an invoice without a sound NIF, so that is asked for
 * first.
 */
export class TaxpayerPicker extends React.PureComponent<Pick<CustomerPickerProps, 'navigation'>> {
  private people = React.createRef<InstanceType<typeof CustomerPicker>>();
  private question = React.createRef<InstanceType<typeof ActionSheet>>();

  present(mustHaveNumber: boolean, send: (customer: Customer) => void) {
    // Takes the first entry of the answer and ignores further ones.
    this.people.current?.present(undefined, ([{ customer }]) => {
      const complete = (title: string) => ({
        title,
        icon: 'card-account-details-outline',
        // Goes back to the picker with this customer and does not call send itself.
        onPress: () => this.people.current?.complete(customer),
      });
      // A required number that is blank offers no way to send. One that merely looks wrong can
      // still be sent as it is, so this check has to come first.
      if (mustHaveNumber && !customer.taxId?.trim())
        this.question.current?.present({
          title: texts.order_fiscal_unnamed,
          actions: [complete(texts.order_fiscal_add_tax_id)],
        });
      else if (looksWrong('es', customer.taxId))
        this.question.current?.present({
          title: texts.order_fiscal_doubted,
          actions: [
            complete(texts.order_fiscal_change_tax_id),
            { title: texts.order_fiscal_as_it_is, icon: 'send-outline', onPress: () => send(customer) },
          ],
        });
      else send(customer);
    });
  }

  override render() {
    return (
      <>
        <CustomerPicker ref={this.people} navigation={this.props.navigation} />
        <ActionSheet ref={this.question} testID="taxpayer-question" />
      </>
    );
  }
}
