/*
 * A small row for a person, whose name is the full name of the customer given; the rest of its
 * look and behaviour comes from SmallPersonRow.
 */
import type { Customer } from '@/models/customers/Customer';
import { withAppearance } from '@/ui/base/BaseComponent';
import { SmallPersonRow, type SmallPersonRowProps } from '@/ui/lists/SmallPersonRow';

interface CustomerSmallProps extends SmallPersonRowProps {
  customer: Customer;
}

/** For whom it is. */
class CustomerSmallSimpleComponent extends SmallPersonRow<CustomerSmallProps> {
  protected override person() {
    return { name: this.props.customer.getFullName() };
  }
}

export default withAppearance(CustomerSmallSimpleComponent);
