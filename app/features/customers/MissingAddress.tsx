/*
 * Finds out whether a customer of a Spanish business has a tax number but no address, and if so
 * lets its children offer to add one. The check runs on mounting, when the customer's id or tax
 * number changes, and on each address event, so the offer goes away once an address is found. The
 * children decide how the offer looks; the form it opens is rendered here.
 */
import React, { type ReactNode } from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { Customer } from '@/models/customers/Customer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isSpainBusiness } from '@/shell/session/entity';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import AddressSheet from './AddressSheet';

const app = () => ApplicationManager.getInstance();

interface Props {
  customer: Customer | null;
  /** Offers it, as the screen around it does such things. */
  children: (add: () => void) => ReactNode;
}

/** In Spain whoever deducts the tax of an invoice needs her address on it: asks for it while there is none. */
class MissingAddress extends ManagedComponent<Props, { isMissing: boolean }> {
  override state = { isMissing: false };
  private form = React.createRef<InstanceType<typeof AddressSheet>>();

  override componentDidMount() {
    this.listen(EventType.ADDRESS_CHANGED, this.look);
    this.look();
  }

  override componentDidUpdate({ customer }: Props) {
    const { id, taxId } = this.props.customer ?? {};
    if (customer?.id !== id || customer?.taxId !== taxId) this.look();
  }

  /**
   * A failed check is logged and counts as nothing missing, so an outage does not ask for an
   * address that may exist. The turn is taken before the await, so an answer for an earlier
   * customer does not replace a later one.
   */
  private look = async () => {
    const isCurrent = this.turn('look');
    const isMissing = await this.findMissing().catch(failure => {
      error('MissingAddress/look', failure);
      return false;
    });
    if (isCurrent()) this.setState({ isMissing });
  };

  private async findMissing() {
    const { id, taxId } = this.props.customer ?? {};
    // These conditions come before the request, so customers without an id or with a blank tax
    // number, and businesses outside Spain, cost no call.
    if (!id || !taxId?.trim() || !isSpainBusiness()) return false;
    const api = ConnectionManager.getInstance(CustomersApi);
    return !(await api.retrieveCustomerAddresses(app().getUser()?.id, id)).length;
  }

  /**
   * The assertions rest on findMissing(), which gives true only for a customer with an id.
   */
  private add = () => this.form.current?.present({ address: null, owner: { customerId: this.props.customer!.id! } });

  override render() {
    return (
      <>
        {this.state.isMissing && this.props.children(this.add)}
        <AddressSheet ref={this.form} />
      </>
    );
  }
}

export default withAppearance(MissingAddress);
