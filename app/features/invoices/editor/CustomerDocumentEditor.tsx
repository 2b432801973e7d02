/*
 * The common part of the forms for invoices and quotations: a customer, discounts on the whole
 * document, and lines that start out taxed. Each change goes through set into the draft that
 * DocumentEditor keeps, and particulars draws the form from that draft. Subclasses supply details
 * and may add something below the customer. Before saving, problem asks for a customer and leaves
 * the other checks to the base class.
 */
import React, { type ReactNode } from 'react';
import type { ApiCore } from '@/api/core/ApiCore';
import { readUsualTaxes } from '@/features/catalog/itemTypes';
import CustomerPickerCardComponent from '@/features/customers/CustomerPickerCardComponent';
import DiscountComponent from '@/features/discounts/DiscountComponent';
import SearchDiscountSelectorComponent from '@/features/discounts/SearchDiscountSelectorComponent';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { discounts as discountTexts } from '@/foundation/texts/discounts';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import type { Invoice } from '@/models/documents/Invoice';
import { InvoiceItem } from '@/models/documents/Invoice';
import type { Quotation } from '@/models/documents/Quotation';
import type { Discount } from '@/models/prices/Discount';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import Section from '@/ui/parts/Section';
import { explained } from '../explained';
import { DocumentEditor } from './DocumentEditor';
import { discountsOfDocument, taxDetailsOf, withDiscount, withTaxes } from './documentLines';

const texts = textsOf(discountTexts, invoice);

/** What customers get in writing. Besides lines it has a customer, and discounts on the whole. */
export abstract class CustomerDocumentEditor<
  Item extends Invoice | Quotation,
  Client extends ApiCore,
  P extends ScreenProps = ScreenProps,
> extends DocumentEditor<InvoiceItem, Item, Client, P> {
  private discountSheet = React.createRef<InstanceType<typeof SearchDiscountSelectorComponent>>();

  /** Its days, notes and the like. */
  protected abstract details(): ReactNode;

  /** What is still to be known of her for it. */
  protected belowCustomer(): ReactNode {
    // Nothing by default; a subclass overrides it where it has more to ask.
    return null;
  }

  protected newLine() {
    return new InvoiceItem();
  }
  /** It is taxed as what the shop sells, so that nobody bills without tax who has only not thought of it. */
  protected override async writeLine() {
    // Stands outside the try, so a failure of the base class still reaches the caller.
    const line = await super.writeLine();
    try {
      // Taxes are a help and not a condition: if they cannot be read, the failure is logged and
      // the line is returned without them, so writing can go on.
      const taxes = await readUsualTaxes();
      return withTaxes(line, taxDetailsOf(taxes.map(({ taxSetting }) => taxSetting)));
    } catch (failure) {
      error('CustomerDocumentEditor/writeLine', failure);
      return line;
    }
  }
  protected override badgeOf({ orderId, orderSequence }: InvoiceItem) {
    // A line without an order has no badge. With order 12 and no sequence it reads #12.
    return orderId ? `#${orderSequence ?? orderId}` : null;
  }

  protected override problem(draft: Item) {
    // The customer is checked first, by id, so one picked but without an id still counts as
    // missing. The other checks follow only once this one passes.
    return draft.requestCustomer?.id ? super.problem(draft) : texts.invoice_customer_required;
  }

  override save(owner: Owner, draft: Item) {
    return explained(super.save(owner, draft));
  }

  /**
   * The cast is needed because Item may be either document, while the callers name fields of both.
   */
  private set = (changes: Partial<Invoice & Quotation>) => this.change(changes as Partial<Item>);

  /**
   * The customer and the id are set in one change, so that they cannot point to different people.
   */
  private handleOnCustomer = (requestCustomer: Customer) =>
    this.set({ requestCustomer, requestCustomerId: requestCustomer.id });

  /**
   * Only the first of the chosen discounts is taken.
   */
  private handleOnPressDiscount = () =>
    this.discountSheet.current?.present(undefined, ([discount]) => this.handleOnAddDiscount(discount));
  private handleOnAddDiscount = (discount: Discount) =>
    this.set({ discounts: withDiscount(this.state.draft.discounts ?? [], discount) });
  /**
   * Compares objects, not ids, so of two typed discounts with equal values only the pressed one
   * goes. The row must therefore hand back the very object that the draft holds.
   */
  private handleOnRemoveDiscount = (discount: Discount) =>
    this.set({ discounts: this.state.draft.discounts?.filter(one => one !== discount) ?? null });

  protected particulars() {
    const { requestCustomer, discounts } = this.state.draft;
    const { testID } = this.about();
    // The rows show this selection, not the raw list. A typed discount may have no id, and its
    // place then serves as the key.
    const shown = discountsOfDocument(discounts);
    return (
      <>
        <CustomerPickerCardComponent
          navigation={this.props.navigation}
          customer={requestCustomer}
          onCustomer={this.handleOnCustomer}
          testIDPrefix={`${testID}-customer`}
        />
        {this.belowCustomer()}
        <Section title={texts.word_details} fields>
          {this.details()}
        </Section>
        <Section
          title={texts.word_discount}
          onPress={this.handleOnPressDiscount}
          bare={!shown.length}
          testID={`${testID}-document-discount`}
        >
          {shown.map((discount, place) => (
            <DiscountComponent
              key={discount.id ?? `typed ${place}`}
              discount={discount}
              currency={this.getCurrency()}
              onRemove={this.handleOnRemoveDiscount}
              testIDPrefix={`${testID}-remove-discount`}
            />
          ))}
        </Section>
        <SearchDiscountSelectorComponent ref={this.discountSheet} currency={this.getCurrency()} quickDiscount />
      </>
    );
  }
}
