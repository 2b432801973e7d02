/*
 * Shows a row that offers to add an address when the customer has an id and a tax id but no
 * address yet. The check runs on mounting, when the id or tax id changes, and on ADDRESS_CHANGED;
 * its result is kept in isMissing, which alone decides whether the row is drawn. A press opens the
 * address sheet with store as its callback. Since store does not touch isMissing, the row goes
 * away only with a later look.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import AddressSheet, { type AddressAnswer } from '@/features/customers/AddressSheet';
import { storeAddress } from '@/features/customers/storeAddress';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { addressWords } from '@/foundation/texts/addressWords';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isSpanish } from '@/shell/session/entity';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(addressWords, invoice);

const app = () => ApplicationManager.getInstance();

interface Props {
  customer: Customer | null;
}

/** In Spain whoever deducts the tax of an invoice needs her address on it: offers to add it while there is none. */
class MissingAddress extends ManagedComponent<Props, { isMissing: boolean }> {
  override state = { isMissing: false };
  private form = React.createRef<InstanceType<typeof AddressSheet>>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();

  override componentDidMount() {
    this.listen(EventType.ADDRESS_CHANGED, this.look);
    this.look();
  }

  /**
   * Compares the two values the check depends on, not the customer object, so an equal copy causes
   * no request. The update that follows setState finds them unchanged too, which keeps look from
   * calling itself in a circle.
   */
  override componentDidUpdate({ customer }: Props) {
    const { id, taxId } = this.props.customer ?? {};
    if (customer?.id !== id || customer?.taxId !== taxId) this.look();
  }

  private look = async () => {
    // Taken before the wait and asked after it, so a look that is no longer current leaves the
    // state alone.
    const isCurrent = this.turn('look');
    // A failed request counts as "not missing": it is logged, and the row stays hidden.
    const isMissing = await this.findMissing().catch(failure => {
      error('MissingAddress/look', failure);
      return false;
    });
    if (isCurrent()) this.setState({ isMissing });
  };

  private async findMissing() {
    const { id, taxId } = this.props.customer ?? {};
    // These checks come before the request and spare it. A tax id made of blanks counts as none.
    if (!id || !taxId?.trim() || !isSpanish()) return false;
    const api = ConnectionManager.getInstance(CustomersApi);
    return !(await api.retrieveCustomerAddresses(app().getUser()?.id, id)).length;
  }

  /**
   * The customer is read when the answer comes, not when the sheet opens, and must still be there.
   * A failure is caught here and shown in the dialog, so the returned promise does not reject for
   * it.
   */
  private store = (answer: AddressAnswer) =>
    storeAddress({ customerId: this.props.customer!.id! }, answer).catch(failure => {
      error('MissingAddress/store', failure);
      this.dialog.current?.present({ title: connectionErrorTitle(failure) });
    });

  override render() {
    return (
      <>
        {this.state.isMissing && (
          <Section>
            <OptionRowComponent
              icon="map-marker-outline"
              title={texts.address_add}
              subtitle={texts.invoice_address_missing}
              onPress={() => this.form.current?.present(null, this.store)}
              testID="invoice-sale-address"
            />
          </Section>
        )}
        <AddressSheet ref={this.form} />
        <DialogComponent ref={this.dialog} />
      </>
    );
  }
}

export default withAppearance(MissingAddress);
