/*
 * Links a customer to an order after the sale, on top of the customer sheet it extends. A chosen
 * customer goes through accepts, which makes sure the server knows her, assigns her to the order
 * and announces the changed order. When a search finds nobody, head offers to create a customer
 * from the typed name, and addNamed passes the new one on as the sheet's answer. Failures on both
 * ways are logged and shown in one dialog.
 */
import React, { type ReactNode } from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { session } from '@/foundation/session';
import { connection } from '@/foundation/texts/connection';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { receipt } from '@/foundation/texts/receipt';
import { Customer, CustomerType } from '@/models/customers/Customer';
import { Order } from '@/models/orders/Order';
import { withAppearance } from '@/ui/base/BaseComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { type CustomerPickerProps, CustomerSheet } from './CustomerPicker';
import { type ListedCustomer, listed } from './customerRow';

const texts = textsOf(connection, receipt);

interface LinkProps extends CustomerPickerProps {
  /** What was bought, perhaps paid already. */
  orderId: number | null;
}

/** Says whose purchase it was, after it was made: somebody who is known, or a new name. */
class CustomerLinkComponent extends CustomerSheet<LinkProps> {
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  override about() {
    return { ...super.about(), title: texts.receipt_link, testID: 'customer-link' };
  }

  /** The sheet stays open until the server has it. */
  protected override async accepts([{ customer }]: ListedCustomer[]): Promise<boolean> {
    try {
      // The order is linked by the server's id, so a customer known only to this device is sent
      // first. If she still has no id, that counts as having no connection, and the throw leads to
      // the same dialog as a failed request.
      const { id } = await CustomerManager.getInstance().trySyncUnsyncedCustomer(customer);
      if (!id) throw new Error(texts.connection_none);
      const { userId = null, businessId = null } = session().getOwner() ?? {};
      const api = ConnectionManager.getInstance(OrderListsApi);
      const order = await api.assignOrCreateOrderCustomer(userId, businessId, this.props.orderId, id);
      // Announced only after the server has agreed, and built from its reply, so listeners get the
      // order as the server now holds it.
      EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, new Order().deserialize(order));
      return true;
    } catch (failure) {
      error('CustomerLinkComponent/accepts', failure);
      this.dialog.current?.present({ title: connectionErrorTitle(failure) });
      return false;
    }
  }

  private addNamed = async (fullName: string) => {
    try {
      // The last argument forces the creation: the name has just been searched for without result,
      // so no question about duplicates is put in between.
      const added = new Customer().copyWith({ fullName, type: CustomerType.PERSON, default: false });
      this.answer(listed([await CustomerManager.getInstance().createCustomer(added, null, true)]));
    } catch (failure) {
      error('CustomerLinkComponent/addNamed', failure);
      this.dialog.current?.present({ title: connectionErrorTitle(failure) });
    }
  };

  /** What was searched for in vain is a name more often than not. */
  protected override head(): ReactNode {
    const name = this.state.search.trim();
    // The offer waits until the search has ended with no results. A digit or an @ suggests a phone
    // number or an email and not a name: "Ana Ruiz" gets the row, "600 12" and "ana@" do not.
    if (!name || /\d|@/.test(name) || this.pages.waiting || this.pages.items?.length) return null;
    return (
      <OptionRowComponent
        icon="account-plus-outline"
        title={fillText(texts.receipt_link_add, { name })}
        onPress={() => this.addNamed(name)}
        style={this.theme.ph24}
        testID="customer-link-add"
      />
    );
  }

  override render() {
    return (
      <>
        {super.render()}
        <DialogComponent ref={this.dialog} />
      </>
    );
  }
}

export default withAppearance(CustomerLinkComponent);
