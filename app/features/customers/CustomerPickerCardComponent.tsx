/*
 * Shows for whom a document is and reports a different choice through onCustomer; the customer
 * herself is held by the parent and comes back as a prop. A choice arrives by one of three ways:
 * the INVOICE_CUSTOMER event after the choosing screen, the answer of the quick-add sheet, or a
 * CUSTOMER_CHANGED event about the person shown.
 */
import React from 'react';
import { OrderFlow } from '@/features/draft/OrderManager';
import { EventType } from '@/foundation/EventManager';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import { type Navigation, navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import IconButton from '@/ui/controls/IconButton';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';
import CustomerQuickAddComponent from './CustomerQuickAddComponent';
import { describeCustomer, portraitOf } from './customerRow';
import { isCustomerInformationLimited } from './limitedInformation';

const texts = textsOf(customerTexts);

interface CustomerPickerProps {
  navigation: Navigation;
  customer: Customer | null;
  onCustomer: (customer: Customer) => void;
  testIDPrefix: string;
}

/**
 * The ids decide where both have one, otherwise the local ids do. Id 7 and no id are the same
 * person if both have local id 3; ids 7 and 8 are not, even with the same local id. Two records
 * without any id do not count as the same.
 */
const isSame = (one: Customer, other: Customer) =>
  one.id && other.id ? one.id === other.id : !!one.localId && one.localId === other.localId;

/** For whom a document is. A press chooses somebody, and the button beside adds one or leads to her page. */
class CustomerPickerCardComponent extends ManagedComponent<CustomerPickerProps> {
  private quickAdd = React.createRef<InstanceType<typeof CustomerQuickAddComponent>>();

  override componentDidMount() {
    this.listen(EventType.INVOICE_CUSTOMER, ({ customer }) => this.props.onCustomer(customer));
    // Somebody has corrected her, or she has reached the cloud and has a number now.
    this.listen(EventType.CUSTOMER_CHANGED, ({ customer }) => {
      // The props are read when the event comes, so the comparison is with whoever is shown by
      // then. Changes to other customers are ignored; otherwise an edit elsewhere would replace
      // the one on the document.
      const { customer: shown, onCustomer } = this.props;
      if (shown && customer && isSame(shown, customer)) onCustomer(customer);
    });
  }

  private handleOnPress = () => navigate(this.props.navigation, Screens.ORDER_CUSTOMER, { flow: OrderFlow.INVOICE });
  /**
   * The parent's callback is passed straight on, so a customer added by name alone is chosen
   * without another step.
   */
  private handleOnPressQuickAdd = () => this.quickAdd.current?.present(undefined, this.props.onCustomer);

  /** Some roles may choose customers and not read about them. */
  private handleOnPressEdit = () => {
    const { customer, navigation } = this.props;
    // The summary is opened by the server's id. A customer who has none yet cannot be shown there,
    // so the press leads to choosing, as it does for roles that may not read about her.
    if (isCustomerInformationLimited() || !customer?.id) this.handleOnPress();
    else push(navigation, Screens.CUSTOMER_SUMMARY, { customerId: customer.id });
  };

  /**
   * Without a customer the row invites to add one and the button opens the quick add; with one the
   * button leads to her details. A customer whose full name is empty shows the same invitation as
   * her name.
   */
  override render() {
    const { customer, testIDPrefix } = this.props;
    return (
      <>
        <Section title={texts.word_customer}>
          <PersonRow
            name={customer?.getFullName() || texts.customer_add}
            text={customer ? describeCustomer(customer) : undefined}
            {...(customer ? portraitOf(customer) : { placeholderIcon: 'account-outline' })}
            onPress={this.handleOnPress}
            testID={`${testIDPrefix}-choose`}
          >
            {customer ? (
              <IconButton
                icon="card-account-details-outline"
                label={texts.word_details}
                accent
                onPress={this.handleOnPressEdit}
                testID={`${testIDPrefix}-edit`}
              />
            ) : (
              <IconButton
                icon="pencil"
                label={texts.customer_quick_add}
                accent
                onPress={this.handleOnPressQuickAdd}
                testID={`${testIDPrefix}-quick`}
              />
            )}
          </PersonRow>
        </Section>
        <CustomerQuickAddComponent ref={this.quickAdd} />
      </>
    );
  }
}

export default withAppearance(CustomerPickerCardComponent);
