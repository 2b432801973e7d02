/*
 * Holds the sections that make up an order's page, from references and customer to payments,
 * totals and tax records. Each takes the order, or lists that belong to it, and decides for itself
 * whether there is something to draw, so a page can place them without checks of its own. Nothing
 * is loaded or changed here: presses go back to the caller through handlers. The tax part is the
 * most involved, as it joins documents and records and works out which records may still be
 * corrected.
 */
import type { ReactNode } from 'react';
import UserProfileComponent from '@/features/accounts/UserProfileComponent';
import { describeCustomer, portraitOf } from '@/features/customers/customerRow';
import DiscountComponent from '@/features/discounts/DiscountComponent';
import AttachmentStrip from '@/features/documents/AttachmentStrip';
import { getPlatformCardName } from '@/features/loyalty/PlatformCardQrSelector';
import OrderTransactionCellComponent from '@/features/payments/OrderTransactionCellComponent';
import PaymentMethodSimpleComponent from '@/features/payments/PaymentMethodSimpleComponent';
import { getDgiiStatusText } from '@/foundation/captions/fiscalAttributes';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount, isENFC } from '@/foundation/format/money';
import { formatOrderDisplayLabel, formatPlatformCardNumber } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { dgii } from '@/foundation/texts/dgii';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { paymentMethods } from '@/foundation/texts/payments/paymentMethods';
import { receipt } from '@/foundation/texts/receipt';
import { sumOf, toAmount } from '@/models/amounts';
import type { DgiiOrderDocument } from '@/models/fiscal/DgiiOrderDocument';
import { isPracticeAddress } from '@/models/fiscal/practice';
import { type VerifactuRecord, VerifactuSource } from '@/models/fiscal/VerifactuRecord';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import { type Order, OrderStatus } from '@/models/orders/Order';
import type { OrderAttachment } from '@/models/orders/OrderAttachment';
import { refundedOf } from '@/models/orders/orderRefunds';
import { type Service, ServiceType } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import type { Transaction } from '@/models/payments/Transaction';
import { isLiteFocus } from '@/ui/base/LitePalette';
import FactRow from '@/ui/lists/FactRow';
import HistoryList from '@/ui/lists/HistoryList';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import PersonRow from '@/ui/lists/PersonRow';
import NoteComponent from '@/ui/parts/NoteComponent';
import Section from '@/ui/parts/Section';
import { countProducts, countServices } from '../countLines';
import { discountsOf } from '../describeLines';
import OrderProductSimpleComponent from '../OrderProductSimpleComponent';
import OrderTotalsComponent from '../OrderTotalsComponent';

/**
 * Four sets of texts in one object, shared by all the sections below.
 */
const texts = textsOf(dgii, orderRecords, paymentMethods, receipt);

// The parts of an order's page, as its team, its customer and whoever has its link see them. A part without anything to
// show takes no room.

interface OrderProps {
  order: Order;
}

interface ReferencesProps extends OrderProps {
  center?: string | null;
  /** Those that have a section of their own. */
  documents?: readonly DgiiOrderDocument[];
}

/**
 * Ignores case and outer spaces, so ' e31 ' equals 'E31'. Two missing numbers are the same as
 * well.
 */
const isSame = (one: string | null, other: string | null) => one?.trim().toUpperCase() === other?.trim().toUpperCase();

export const ReferencesSection = ({ order, center, documents = [] }: ReferencesProps) => {
  const number = order.sentTaxReceiptNumber();
  // A number that one of the documents shows in its own section is not repeated here.
  const receipt = documents.some(({ encf }) => isSame(encf, number)) ? null : number;
  // The number that is called out comes again some day; receipts name the order by the other one, too.
  const numbers = new Set([formatOrderDisplayLabel(order), order.id && `#${order.id}`]);
  // The set drops a repetition: when the display label is already '#1042' for the order 1042, it
  // appears once. Otherwise both stand side by side with a dot between them.
  const facts: [string, string | null | undefined][] = [
    [texts.order_number, [...numbers].filter(Boolean).join(' · ')],
    [texts.word_reference, order.reference],
    [isENFC(receipt) ? texts.order_electronic_receipt : texts.order_tax_receipt, receipt],
    [texts.order_revenue_center, center],
  ];
  // Only facts with a value become rows, and the value can be taken as present from here on.
  const known = facts.filter(([, value]) => value);
  if (!known.length) return null;
  return (
    <Section>
      {known.map(([label, value]) => (
        <FactRow key={label} label={label} value={value!} />
      ))}
    </Section>
  );
};

export const CustomerSection = ({ order, onPress }: OrderProps & { onPress?: () => void }) => {
  const { requestCustomer, requestUser } = order;
  // The customer record goes before the user account, also for the picture and the text.
  const person = requestCustomer ?? requestUser;
  // With a handler the section stays even when nobody is named, so that there is a row to press.
  if (!person && !onPress) return null;
  // A requesting user counts as known, whatever the order says of its customer.
  const isKnown = order.hasKnownCustomer() || requestUser;
  // The invitation to link a customer is spread after the description and so replaces it. It shows
  // only when a press is handled and the customer is not known.
  return (
    <Section title={texts.word_customer}>
      <PersonRow
        name={person?.getFullName() ?? order.getCustomerName()}
        {...(requestCustomer
          ? { text: describeCustomer(requestCustomer), ...portraitOf(requestCustomer) }
          : { picture: requestUser?.getImage() })}
        {...(onPress && !isKnown && { text: texts.receipt_link })}
        onPress={onPress}
        testID="order-customer"
      />
    </Section>
  );
};

/** Somebody who works alone, and where she does what was ordered. */
export const SellerSection = ({ order }: OrderProps) =>
  order.user && (
    <Section title={texts.order_professional}>
      <UserProfileComponent
        user={order.user}
        serviceType={order.type === OrderType.LOCAL ? ServiceType.LOCAL : ServiceType.ON_SITE}
        style={{ paddingHorizontal: 24 }}
      />
    </Section>
  );

export const AddressSection = ({ order, onPress }: OrderProps & { onPress?: () => void }) => {
  // An address matters only where somebody goes to the customer. For other types it stays hidden
  // even if the order has one.
  const isElsewhere = order.type === OrderType.ON_SITE || order.type === OrderType.DELIVERY;
  if (!isElsewhere || !order.address) return null;
  return (
    <Section title={texts.order_address}>
      <OptionRowComponent
        icon="map-marker-outline"
        title={order.address.getSanitizedText()}
        onPress={onPress}
        testID="order-address"
      />
    </Section>
  );
};

export const MembershipSection = ({ order, onPress }: OrderProps & { onPress?: () => void }) => {
  // Any missing link on the way to the name leaves the section out.
  const name = order.requestSubscriptionSubscriber?.subscription?.name;
  if (!name) return null;
  return (
    <Section title={texts.word_membership}>
      <OptionRowComponent icon="star-outline" title={name} onPress={onPress} testID="order-membership" />
    </Section>
  );
};

/**
 * Notes of nothing but spaces count as none. Real ones are passed on with their spacing untouched.
 */
export const NotesSection = ({ order }: OrderProps) =>
  order.notes?.trim() ? (
    <Section>
      <NoteComponent note={order.notes} />
    </Section>
  ) : null;

interface ItemsProps extends OrderProps {
  /**
   * The caller draws the appointments, since their menus and steps differ by page. It is called
   * straight from a map, so the element it returns needs a key of its own.
   */
  renderService: (service: Service) => ReactNode;
}

/**
 * Appointments come before products, each under a title with their count. A product line that has
 * no id yet takes its order reference as key.
 */
export const ItemsSection = ({ order, renderService }: ItemsProps) => (
  <>
    {order.getServiceCount() > 0 && (
      <Section title={countServices(order)}>{order.services?.map(renderService)}</Section>
    )}
    {order.getProductsCount() > 0 && (
      <Section title={countProducts(order)}>
        {order.products?.map(line => (
          <OrderProductSimpleComponent
            key={line.id ?? line.orderReference}
            line={line}
            currency={order.currency}
            discounts={discountsOf(order, line)}
            testID="order-product"
          />
        ))}
      </Section>
    )}
  </>
);

interface CardsProps {
  cards: readonly PlatformCard[];
  /**
   * Gets the card itself, not its id. Number and balance are joined below it, and a missing one
   * leaves no dot behind.
   */
  onPress: (card: PlatformCard) => void;
}

/** Gift cards and coupons that were sold with it. */
export const CardsSection = ({ cards, onPress }: CardsProps) =>
  cards.length ? (
    <Section title={texts.order_cards}>
      {cards.map(card => (
        <OptionRowComponent
          key={card.id}
          icon="gift-outline"
          title={getPlatformCardName(card)}
          subtitle={[
            card.cardNumber && formatPlatformCardNumber(card.cardNumber),
            card.balance && formatAmount(card.balance.currency, card.getBalanceAmount()),
          ]
            .filter(Boolean)
            .join(' · ')}
          onPress={() => onPress(card)}
          testID="order-card"
        />
      ))}
    </Section>
  ) : null;

interface PaymentsProps extends OrderProps {
  /**
   * Handed on to each payment cell as it is, also when it is missing.
   */
  onPress?: (transaction: Transaction) => void;
}

/** Each payment, with what came back as change; before there is one, how the customer means to pay. */
export const PaymentsSection = ({ order, onPress }: PaymentsProps) => {
  const { transactions, currency } = order;
  // Used only while there are no transactions. Once there is one, the payments speak for
  // themselves.
  const method = order.displayPaymentMethod();
  // Adds up the change of purchases alone: 3 from one and 2 from another give a row with 5, and a
  // sum of 0 gives none.
  const change = sumOf(order.getPurchaseTransactions(), payment => payment.change);
  // Null and an empty list are treated alike: the intended method if there is one, or no section.
  if (!transactions?.length)
    return method ? (
      <Section title={texts.payment_method_title}>
        <PaymentMethodSimpleComponent paymentMethod={method} />
      </Section>
    ) : null;
  return (
    <Section title={texts.order_payments}>
      {transactions.map(transaction => (
        <OrderTransactionCellComponent
          key={transaction.id}
          transaction={transaction}
          onPress={onPress}
          lite={isLiteFocus()}
          testID="order-transaction"
        />
      ))}
      {change > 0 && <FactRow label={texts.order_change_given} value={formatAmount(currency, change)} />}
    </Section>
  );
};

/**
 * The raw changes decide whether the section shows, while the entries come from the order's own
 * status history.
 */
export const HistorySection = ({ order }: OrderProps) =>
  order.orderStatusChanges?.length ? (
    <Section title={texts.order_history}>
      <HistoryList entries={order.getStatusHistory()} />
    </Section>
  ) : null;

/** For the order as a whole. Those of a line stand with it. */
export const DiscountsSection = ({ order }: OrderProps) => {
  // Collects the discount objects that are shown with product lines. The set compares by identity,
  // so it relies on discountsOf returning the same objects that relatedDiscounts holds.
  const lines = new Set((order.products ?? []).flatMap(line => discountsOf(order, line)));
  // An entry with a coupon stays in any case. A plain discount stays only if it has no line key
  // and no line has claimed it, or it would appear twice on the page.
  const general = (order.relatedDiscounts ?? []).filter(
    ({ coupon, discount }) => coupon || (discount && !discount.lineKey && !lines.has(discount)),
  );
  if (!general.length) return null;
  return (
    <Section title={texts.order_discounts}>
      {general.map(({ id, coupon, discount }) => {
        // The entry's own discount goes before the one behind the coupon. With neither, the entry
        // draws nothing.
        const terms = discount ?? coupon?.discount;
        return (
          terms && (
            <DiscountComponent
              key={id}
              discount={terms}
              currency={order.currency}
              title={coupon?.name ?? undefined}
              icon={coupon ? 'ticket-percent-outline' : undefined}
            />
          )
        );
      })}
    </Section>
  );
};

export const TotalsSection = ({ order }: OrderProps) => {
  const { currency, subtotal, discount, tax, tip, surcharge, total, taxDetails, paid } = order;
  // Negative tenders count as 0, so 20 and -5 give 20 and not 15. What went back is shown apart,
  // as refunded.
  const tendered = sumOf(order.getTenders(), tender => Math.max(0, toAmount(tender.amount)));
  // The order's own paid amount wins, also when it is 0. Only without one does the sum of tenders
  // step in, and a sum of 0 is passed as null, meaning no amount. A canceled order is marked as
  // over.
  return (
    <Section title={texts.word_total}>
      <OrderTotalsComponent
        {...{ currency, subtotal, discount, tax, tip, surcharge, total, taxDetails }}
        paid={paid ?? (tendered || null)}
        refunded={refundedOf(order)}
        overpaid={order.overpaid}
        isOver={order.orderStatus === OrderStatus.CANCELED}
        lite={isLiteFocus()}
      />
    </Section>
  );
};

/**
 * Documents and records are two separate lists, and either may be empty.
 */
interface FiscalProps {
  documents: readonly DgiiOrderDocument[];
  records: readonly VerifactuRecord[];
  /** For whoever may name another customer where the tax office has refused a sale, or one on a ticket. */
  onCorrect?: (record: VerifactuRecord) => void;
}

/** Where it was sent. Nobody must take a trial for what a real office was told. */
const Environment = ({ address, mode }: { address: string | null; mode?: string | null }) => {
  // A practice address outweighs the reported mode, so a trial is named as such whatever the mode
  // says.
  const place = isPracticeAddress(address) ? texts.order_fiscal_practice : mode;
  // With an ordinary address and no mode there is no row.
  return place ? <FactRow label={texts.order_fiscal_mode} value={place} /> : null;
};

/**
 * Built at each call, so the texts are read when a record is drawn and not when the module loads.
 * The type asks for a label for each source, so a new one does not compile until it is named here.
 */
const kinds = (): Record<VerifactuSource, string> => ({
  [VerifactuSource.ORDER]: texts.order_fiscal_kind_order,
  [VerifactuSource.INVOICE]: texts.order_fiscal_kind_invoice,
  [VerifactuSource.CORRECTION]: texts.order_fiscal_kind_correction,
  [VerifactuSource.REFUND]: texts.order_fiscal_kind_refund,
  [VerifactuSource.CANCELLATION]: texts.order_fiscal_kind_cancellation,
});

const FiscalRecord = ({ record, onCorrect }: { record: VerifactuRecord } & Pick<FiscalProps, 'onCorrect'>) => {
  const { invoiceNumber, issueDate, sourceKind, state, subsanacionReasons, attempts, qrUrl } = record;
  // Only the last attempt counts. With no attempts yet both values are undefined, and the rows for
  // problem and retry stay away.
  const { errorMessage, nextRetryAt } = attempts.at(-1) ?? {};
  // What goes out again was not answered: all else is the office's own word.
  const problem = nextRetryAt ? texts.order_fiscal_unanswered : errorMessage;
  // An order's record that takes the place of a ticket gets a label of its own. A source without a
  // label leaves the row out.
  const kind =
    record.replacesTicket() && sourceKind === VerifactuSource.ORDER
      ? texts.order_fiscal_kind_named
      : kinds()[sourceKind!];
  // Correcting is offered only with a handler and at least one reason for it. On a ticket the same
  // press is worded as adding a name.
  return (
    <Section title={texts.order_fiscal_record}>
      <FactRow label={texts.word_reference} value={invoiceNumber ?? '-'} />
      {kind && <FactRow label={texts.order_fiscal_kind} value={kind} />}
      <FactRow label={texts.word_date} value={formatOrderDateWithHour(inShop(issueDate))} />
      {state && <FactRow label={texts.order_search_status} value={getDgiiStatusText(state)} />}
      <Environment address={qrUrl} />
      {problem && <FactRow label={texts.order_fiscal_problem} value={problem} />}
      {nextRetryAt && <FactRow label={texts.order_fiscal_retry} value={formatOrderDateWithHour(inShop(nextRetryAt))} />}
      {onCorrect && subsanacionReasons.length > 0 && (
        <OptionRowComponent
          icon="account-edit-outline"
          title={record.isTicket() ? texts.order_fiscal_name : texts.order_fiscal_correct}
          onPress={() => onCorrect(record)}
          testID="order-fiscal-correct"
        />
      )}
    </Section>
  );
};

/**
 * A record counts as corrected once a correction in the same list points to its id. FiscalSection
 * then withholds the handler, so the same record is not corrected a second time from here.
 */
const isCorrected = ({ id }: VerifactuRecord, records: readonly VerifactuRecord[]) =>
  records.some(other => other.sourceKind === VerifactuSource.CORRECTION && other.originalRecordId === id);

/** What the tax office says about it, in each country that has to be told. */
export const FiscalSection = ({ documents, records, onCorrect }: FiscalProps) => (
  <>
    {documents.map(({ encf, typeName, status, error, mode, trackId, ncfModificado, consultaUrl }) => (
      <Section key={encf ?? trackId} title={isENFC(encf) ? texts.order_electronic_receipt : texts.order_tax_receipt}>
        <FactRow label={texts.word_reference} value={encf ?? '-'} />
        {typeName && <FactRow label={texts.order_tax_receipt} value={typeName} />}
        {ncfModificado && <FactRow label={texts.dgii_modified_encf} value={ncfModificado} />}
        {status && <FactRow label={texts.order_search_status} value={getDgiiStatusText(status)} />}
        {error && <FactRow label={texts.order_fiscal_problem} value={error} />}
        <Environment address={consultaUrl} mode={mode} />
        {trackId && <FactRow label={texts.order_fiscal_track} value={trackId} />}
      </Section>
    ))}
    {records.map(record => (
      <FiscalRecord key={record.id} record={record} onCorrect={isCorrected(record, records) ? undefined : onCorrect} />
    ))}
  </>
);

/**
 * The strip gets the section's title as well, and an empty list shows neither.
 */
export const AttachmentsSection = ({ attachments }: { attachments: readonly OrderAttachment[] }) =>
  attachments.length ? (
    <Section title={texts.order_attachments}>
      <AttachmentStrip attachments={attachments} title={texts.order_attachments} testID="order-attachment" />
    </Section>
  ) : null;
