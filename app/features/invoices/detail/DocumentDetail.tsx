/*
 * Lays out a business document for reading: who it is for, its facts, lines, discounts and totals,
 * with an action bar below. Subclasses fill in the abstract methods and may add the optional ones,
 * which are called with `?.` so that a kind without them simply passes undefined on. sections()
 * puts the parts together from the loaded item, and renderData() adds the next step to what the
 * base class draws. When a change to the shown document is announced, changed() also lets the
 * subclass's related records follow.
 */
import type { ReactNode } from 'react';
import { describeCustomer, portraitOf } from '@/features/customers/customerRow';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import DiscountComponent from '@/features/discounts/DiscountComponent';
import OrderTotalsComponent from '@/features/orders/OrderTotalsComponent';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import type { BusinessDocument, DocumentLine } from '@/models/documents/BusinessDocument';
import type { Discount } from '@/models/prices/Discount';
import { push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { OverviewSection } from '@/ui/archetypes/Overview';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar, { type Act } from '@/ui/controls/ActionBar';
import FactRow from '@/ui/lists/FactRow';
import PersonRow from '@/ui/lists/PersonRow';
import NoteComponent from '@/ui/parts/NoteComponent';
import Section from '@/ui/parts/Section';
import DocumentLineRow from '../editor/DocumentLineRow';
import { discountsOfDocument, discountsOfLine } from '../editor/documentLines';

const texts = textsOf(invoice);

/**
 * Discounts are optional here, so a kind of document without them fits as well; the render methods
 * turn a missing list into null.
 */
type Shown = BusinessDocument<DocumentLine> & { discounts?: Discount[] | null };
/**
 * `false` is allowed so that a kind can write `condition && text` for a value.
 */
export type Fact = readonly [label: string, value: string | null | undefined | false];

/**
 * A document as it stands, with the next step with it at the bottom edge. A kind says what is special: `head` and
 * `facts`, for whom it is, and what has been paid (`paidOf`).
 */
export abstract class DocumentDetail<
  Item extends Shown,
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends RecordSummary<Item, P, Extra> {
  protected abstract head(item: Item): ReactNode;
  /** Its numbers and days; what has no value is left out. */
  protected abstract facts(item: Item): readonly Fact[];
  /** Who gets it, or has sent it. */
  protected abstract party(item: Item): ReactNode;
  /**
   * Abstract although it may be null, so each kind has to say whether it has a discount to show
   * among the totals.
   */
  protected abstract discountOf(item: Item): number | null;
  /** Where it can be paid: so far. */
  protected paidOf?(item: Item): number;
  /** Where goods can come back before they are paid: what need not be paid for them. */
  protected returnedOf?(item: Item): number;
  /** In what a line counts, where that is no pieces. */
  protected unitOf?(line: DocumentLine): string;
  protected badgeOf?(line: DocumentLine): string | null;
  /** What stands below it, as its payments. */
  protected more?(item: Item): ReactNode;
  /** What most people do next with it. */
  protected next?(item: Item): { main: Act; other?: Act } | null;

  /** What belongs to it changes with it: its records at tax offices, its papers. */
  protected override changed(payload: any) {
    super.changed(payload);
    const owner = session().getOwner();
    const { data } = this.state;
    // Only the document on the screen matters: news of another id is passed over, and a deleted
    // one has nothing left to load.
    if (!owner || !data || payload?.id !== data.id || payload.deleted) return;
    // Where a kind has no related(), the whole chain is skipped, `.catch` included. A rejected
    // promise is logged under the screen's name and does not disturb the document itself.
    this.related?.(owner, payload).catch(failure => error(`${this.about().name}/related`, failure));
  }

  protected renderCustomer(customer: Customer | null, unnamed: string = texts.word_general) {
    // The row can be pressed only if there is a saved customer to open and customer information is
    // not limited. Otherwise it still shows the name, or `unnamed` where that is missing or empty.
    const mayOpen = !!customer?.id && !isCustomerInformationLimited();
    return (
      <Section title={texts.word_customer}>
        <PersonRow
          name={customer?.getFullName() || unnamed}
          text={customer ? describeCustomer(customer) : undefined}
          {...(customer && portraitOf(customer))}
          onPress={
            mayOpen
              ? () => push(this.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: customer.id! })
              : undefined
          }
          testID={`${this.about().testID}-customer-summary`}
        />
      </Section>
    );
  }

  private renderFacts(item: Item) {
    // Null, undefined, false and empty text drop out, while the text "0" stays. That is what makes
    // the cast to string below hold. Labels serve as keys, so they must differ within one
    // document.
    const known = this.facts(item).filter(([, value]) => value);
    return (
      known.length > 0 && (
        <Section title={texts.word_details}>
          {known.map(([label, value]) => (
            <FactRow key={label} label={label} value={value as string} />
          ))}
        </Section>
      )
    );
  }

  /**
   * A line without an id is keyed by its position. Discounts are matched to their line through
   * lineKey, and those of the whole document appear in renderDiscounts().
   */
  private renderLines({ items, discounts, currency }: Item) {
    const { testID } = this.about();
    return (
      <Section title={texts.invoice_line_items}>
        {(items ?? []).map((line, at) => (
          <DocumentLineRow
            key={line.id ?? at}
            line={line}
            currency={currency}
            unit={this.unitOf?.(line)}
            badge={this.badgeOf?.(line)}
            discounts={discountsOfLine(discounts ?? null, line.lineKey)}
            testID={`${testID}-line`}
          />
        ))}
      </Section>
    );
  }

  private renderDiscounts({ discounts, currency }: Item) {
    // With nothing to show the result is false, which React draws as nothing, so no empty titled
    // section appears.
    const shown = discountsOfDocument(discounts ?? null);
    return (
      shown.length > 0 && (
        <Section title={texts.word_discount}>
          {shown.map((discount, at) => (
            <DiscountComponent key={discount.id ?? `typed ${at}`} discount={discount} currency={currency} />
          ))}
        </Section>
      )
    );
  }

  private renderTotals(item: Item) {
    const { currency, subtotal, tax, total } = item;
    // Both are undefined for a kind that has neither method. Paid 0 and returned 0 pass no paid
    // amount on, paid 0 and returned 5 pass 0 on, and paid 20 passes 20 on.
    const [paid, returned] = [this.paidOf?.(item), this.returnedOf?.(item)];
    return (
      <Section title={texts.word_total}>
        <OrderTotalsComponent
          {...{ currency, subtotal, tax, total }}
          discount={this.discountOf(item)}
          taxDetails={item.getTaxDetails() as never}
          paid={paid || returned ? paid : undefined}
          returned={returned}
        />
      </Section>
    );
  }

  /**
   * The order here is the order in which the parts are handed over, with `side` marking those that
   * accompany the lines and totals. A body may be false, undefined or empty text where a document
   * has nothing for it; notes of blanks alone count as none.
   */
  sections(item: Item): OverviewSection[] {
    return [
      { side: true, body: this.head(item) },
      { side: true, body: this.party(item) },
      { side: true, body: this.renderFacts(item) },
      { body: this.renderLines(item) },
      { body: this.renderDiscounts(item) },
      { body: this.renderTotals(item) },
      {
        side: true,
        body: item.notes?.trim() && (
          <Section>
            <NoteComponent note={item.notes} />
          </Section>
        ),
      },
      { side: true, body: this.more?.(item) },
    ];
  }

  override renderData(item: Item) {
    // next() is not even asked when canAct() says no. A kind without it, or one that answers null,
    // gets no action bar.
    const next = this.canAct() && this.next?.(item);
    return (
      <>
        {super.renderData(item)}
        {next && <ActionBar {...next} />}
      </>
    );
  }
}
