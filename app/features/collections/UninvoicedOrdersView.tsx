/*
 * Shows the orders one customer has on credit without an invoice, and turns them into a single
 * invoice. The route has to bring a customerId, or the screen goes straight back. The fetched data
 * feeds the customer row, the total, the order rows and the confirmation dialog. Confirming runs
 * invoiceNow, which bills the customer, announces the change and opens the resulting invoice.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CollectionsApi, type Uninvoiced } from '@/api/collections';
import { once } from '@/api/core/once';
import { describeCustomer, portraitOf } from '@/features/customers/customerRow';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import { explained } from '@/features/invoices/explained';
import { describeLines } from '@/features/orders/describeLines';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getPrettyDateForOrder } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { collections } from '@/foundation/texts/payments/collections';
import { uninvoiced } from '@/foundation/texts/uninvoiced';
import type { Invoice } from '@/models/documents/Invoice';
import type { Order } from '@/models/orders/Order';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import AmountRow from '@/ui/lists/AmountRow';
import FactRow from '@/ui/lists/FactRow';
import PersonRow from '@/ui/lists/PersonRow';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(collections, uninvoiced);
const client = () => ConnectionManager.getInstance(CollectionsApi);

interface Params {
  /**
   * Optional in the type, yet componentDidMount leaves the screen when it is missing.
   */
  customerId?: number;
  /** As whoever has opened it knew her. */
  fullName?: string | null;
}

/**
 * Gives one text for each described line, such as "2 × Coffee" for a quantity of 2.
 */
const namesIn = (order: Order) => describeLines(order).map(({ name, quantity }) => `${quantity} × ${name}`);

/** What one customer has bought on credit, on its way to an invoice. */
class UninvoicedOrdersView extends Overview<Uninvoiced, ScreenProps<Params>> {
  about() {
    return {
      name: 'UninvoicedOrdersView',
      title: texts.uninvoiced_orders_title,
      testID: 'uninvoiced-orders',
      event: 'INVOICE_CHANGED',
    } as const;
  }

  private get customerId() {
    return this.props.route.params?.customerId ?? null;
  }

  /**
   * The inherited mounting runs only with a customer, since the request in fetch is made for that
   * id. An id of 0 counts as missing too.
   */
  override componentDidMount() {
    if (this.customerId) super.componentDidMount();
    else this.props.navigation.goBack();
  }

  fetch({ userId, businessId }: Owner) {
    return client().retrieveUninvoicedCustomerOrders(userId, businessId, this.customerId);
  }

  // One invoice for all --------------------------------------------------------------------------------------------------

  handleOnPressInvoiceNow = () => {
    // The data can be asserted because this handler hangs on the action bar, which renderData
    // draws only once data with orders is there.
    const { customer } = this.state.data!;
    // The || operators let an empty name fall through to the one the route brought, and then to an
    // empty text.
    const name = customer.getFullName() || this.props.route.params?.fullName || '';
    // Nothing is billed yet: only the positive button runs invoiceNow.
    this.dialogComponent.current?.present({
      title: fillText(texts.payments_to_collect_invoice_now_confirm, { name }),
      buttonPositiveTitle: texts.payments_to_collect_invoice_now,
      buttonPositiveStyle: this.theme.background_positive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: this.invoiceNow,
    });
  };

  /** Whoever presses again after a lost answer sees the invoice that came of it. */
  private invoiceNow = () =>
    this.act(
      'UninvoicedOrdersView/invoiceNow',
      async () => {
        const { userId, businessId } = session().getOwner() ?? {};
        // The key contains the customer's id, so repeated presses for one customer share it while
        // two customers never do.
        const act = `invoice-now/${this.customerId}`;
        // The request goes through the client that once passes in, not through client() directly,
        // as that would bypass what once does for a repeated act.
        const bill = (keyed: CollectionsApi) => keyed.invoiceNow(userId, businessId, this.customerId);
        return (await explained(once(client(), act, null, bill))).answer;
      },
      (invoice: Invoice) => {
        // Dispatched before navigating, with the invoice as payload, under the event name that
        // this view and PaymentsToCollectView both declare in about.
        EventManager.getInstance().dispatchEvent(EventType.INVOICE_CHANGED, invoice);
        navigate(this.props.navigation, Screens.INVOICE_DETAIL, { invoiceId: invoice.id! });
      },
    );

  // What is seen ---------------------------------------------------------------------------------------------------------

  private money = (amount: number) =>
    formatAmount(this.state.data?.orders[0]?.currency ?? session().getCurrency(), amount);

  /**
   * An arrow field, because sections passes it to orders.map on its own and it still needs this.
   */
  private renderOrder = (order: Order) => {
    const { id, createdAt, metadata } = order;
    const plates = (metadata ?? []).map(({ licensePlate }) => licensePlate);
    // An order without an id, or one whose detail screen cannot be opened, is still listed but has
    // no press handler.
    const mayOpen = id !== null && canOpen(Screens.ORDER_DETAIL);
    // Missing dates and plates are filtered out before joining, so no stray separators appear. The
    // amount is what onCredit holds for the order, not a total read from the order itself. That
    // map is looked up by a numeric id, hence the Number conversion, and an order it does not hold
    // shows 0.
    return (
      <AmountRow
        key={id}
        id={id}
        name={`${texts.word_order} ${formatOrderDisplayLabel(order)}`}
        text={[createdAt && getPrettyDateForOrder(inShop(createdAt)), ...plates, ...namesIn(order)]
          .filter(Boolean)
          .join(' · ')}
        amount={this.money(this.state.data!.onCredit.get(Number(id)) ?? 0)}
        onPress={mayOpen ? () => push(this.props.navigation, Screens.ORDER_DETAIL, { orderId: id }) : undefined}
        testID="uninvoiced-orders-order"
      />
    );
  };

  private renderCustomer({ customer, amount }: Uninvoiced) {
    const { id } = customer;
    // All three must hold: the customer has an id, the summary screen can be opened and customer
    // information is not limited. Otherwise the row still shows the person but cannot be pressed.
    const mayOpen = !!id && canOpen(Screens.CUSTOMER_SUMMARY) && !isCustomerInformationLimited();
    return (
      <>
        <Section title={texts.word_customer}>
          <PersonRow
            name={customer.getFullName() || this.props.route.params?.fullName || texts.word_general}
            text={describeCustomer(customer)}
            {...portraitOf(customer)}
            onPress={
              mayOpen ? () => push(this.props.navigation, Screens.CUSTOMER_SUMMARY, { customerId: id }) : undefined
            }
            testID="uninvoiced-orders-press"
          />
        </Section>
        <Section title={texts.payments_to_collect_uninvoiced}>
          <FactRow label={texts.word_total} value={this.money(amount)} strong testID="uninvoiced-orders-total" />
        </Section>
      </>
    );
  }

  sections(data: Uninvoiced) {
    const { orders } = data;
    // The customer and total form the side section and the orders the main one, where a card with
    // an explanation takes the place of an empty list.
    return [
      { side: true, body: this.renderCustomer(data) },
      {
        body: orders.length ? (
          <Section title={texts.payments_to_collect_uninvoiced_row}>{orders.map(this.renderOrder)}</Section>
        ) : (
          <InfoCardComponent
            icon="file-document-outline"
            title={texts.uninvoiced_orders_empty}
            subtitle={texts.uninvoiced_orders_empty_text}
          />
        ),
      },
    ];
  }

  /**
   * Keeps what Overview renders and adds the invoice button after it. Without orders there is
   * nothing to bill, so the bar is left out.
   */
  override renderData(data: Uninvoiced) {
    const main = {
      title: texts.payments_to_collect_invoice_now,
      onPress: this.handleOnPressInvoiceNow,
      testID: 'uninvoiced-orders-invoice-now',
    };
    return (
      <>
        {super.renderData(data)}
        {data.orders.length > 0 && <ActionBar main={main} />}
      </>
    );
  }
}

export default withAppearance(UninvoicedOrdersView);
