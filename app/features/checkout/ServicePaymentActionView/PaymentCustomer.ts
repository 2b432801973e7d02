/*
 * Puts a customer on the order being paid, gives her credit terms, takes her points as payment and
 * hands out a payment link. Order, bill and amounts are read from the screen at each call, and
 * nothing is kept here. A change of customer goes to the server first, then to listeners as an
 * event, and its callers load the screen's data again afterwards. The payment and the customer
 * change in spending run without the screen's act, so a rejection reaches whoever called them.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrdersApi } from '@/api/orders';
import { resolveCustomersFromPlatformCard } from '@/features/customers/platformCards';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { isRenewal } from '@/features/draft/membership';
import { paymentLinkOf } from '@/features/orders/paymentLink';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { inWords } from '@/foundation/logs/inWords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import { payment } from '@/foundation/texts/payments/payment';
import { sale } from '@/foundation/texts/sales/sale';
import type { CreditProfile } from '@/models/customers/CreditProfile';
import type { Customer } from '@/models/customers/Customer';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { OrdersPaymentsLinkType } from '@/models/orders/OrderPaymentLink';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { Spending } from '../adjustments/spending';
import { payOnce } from '../charge/payOnce';
import type { PaymentScreen } from './PaymentScreen';

const texts = textsOf(loyalty, payment, sale);

/** Who pays: her points, her name on the order, and the link for whoever has left already. */
export class PaymentCustomer {
  constructor(private readonly screen: PaymentScreen) {}

  private get userId() {
    return ApplicationManager.getInstance().getUser()?.id ?? null;
  }

  /**
   * Does not reload the screen: both callers do that once this has succeeded.
   */
  private assign = async ({ id, referenceUserId }: Customer) => {
    const { order } = this.screen.totals;
    const client = ConnectionManager.getInstance(OrdersApi);
    const changed = await inWords(client.editOrderCustomerAtCheckout(this.userId, order.id, referenceUserId, id), {
      [ErrorReferences.ORDER_LINES_PAID]: () => texts.payment_costs_less,
    });
    EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, changed);
    const isNew = (line: OrderProduct) => !order.products?.some(({ id }) => id === line.id);
    const fee = changed.products?.find(line => isRenewal(line) && isNew(line));
    if (fee) this.screen.ask({ title: fillText(texts.payment_membership_due, { name: fee.name ?? '' }) });
  };

  /** As a member she may pay less, so the order is read again. */
  handleOnCustomerChange = (customer: Customer) => {
    // Written down without a network: the cloud does not know her yet.
    if (!customer.id) return;
    return this.screen.act('ServicePaymentActionView/handleOnCustomerChange', async () => {
      await this.assign(customer);
      await this.screen.loadData();
    });
  };

  /** From now on she buys on credit on these terms. */
  giveCredit = (customer: Customer, { id: creditProfileId }: CreditProfile) =>
    this.screen.act('ServicePaymentActionView/giveCredit', async () => {
      const customers = CustomerManager.getInstance();
      // The cached record is preferred, and the one passed in serves if none is found. The
      // customer must have an id already.
      const known = (await customers.getById(customer.id!)) ?? customer;
      const changed = await customers.updateCustomer(known.copyWith({ creditProfileId }), null, true);
      EventManager.getInstance().dispatchEvent(EventType.CUSTOMER_CHANGED, {
        action: EventAction.UPDATE,
        customer: changed,
      });
      // Paying on credit looks for the profile at the customer of the loaded order, so that is
      // read again.
      await this.screen.loadData();
    });

  handleOnMemberCardScanned = async (card: PlatformCard) => {
    const found = await resolveCustomersFromPlatformCard(card);
    // Only a single match is assigned; with two or more the order keeps the customer it has.
    if (found.length === 1) return this.handleOnCustomerChange(found[0]);
    if (!found.length) this.screen.ask({ title: texts.loyalty_popup_member_not_found });
  };

  readonly spending: Spending = {
    setDiscounts: relatedDiscounts => this.screen.handleOnAdjusted({ relatedDiscounts }),
    payCredit: async ({ amount }) => {
      const { order, skippedTotal, tips, paymentBillId } = this.screen.tenders.request();
      // Only the amount counts as received: 5 for 100 points is sent as 5, with no change. An
      // order without a bill has null here.
      const attempt = { billId: paymentBillId ?? null, received: { amount, change: 0 } };
      const paid = await payOnce(order, attempt, client =>
        client.loyaltyCreditPaymentReceived(
          this.userId,
          order.id,
          amount,
          order.cashDiscount === true,
          skippedTotal,
          tips,
          paymentBillId,
          PaymentManager.getInstance().getPaymentRequestId(),
        ),
      );
      // The payment is recorded by now. What follows on the screen is handed back, so the caller
      // decides when it begins.
      return () => void this.screen.completion.handleOnUpdateOrder(paid.order);
    },
    setCustomer: async customer => {
      await this.assign(customer);
      await this.screen.loadData();
      // Built after the reload, so that it carries what is due with the new customer.
      return this.screen.tenders.request();
    },
  };

  /** The customer may have paid while she still stood there. */
  private handleOnLinkClosed = async () => {
    const { totals, completion } = this.screen;
    // After a failed reload nothing is concluded. The order is taken from the totals only now, so
    // completion gets the one just read.
    if ((await this.screen.loadData()) && totals.isPaid()) await completion.handleOnPaidElsewhere(totals.order);
  };

  handleOnPressPaymentLink = (type: OrdersPaymentsLinkType) => {
    const { order } = this.screen.totals;
    return this.screen.act(
      'ServicePaymentActionView/executeGeneratePaymentLink',
      () => paymentLinkOf(order, type),
      link =>
        this.screen.share({
          title: fillText(texts.sale_title_saved, { number: formatOrderDisplayLabel(order) }),
          link: link.generatePaymentLink(),
          onClose: this.handleOnLinkClosed,
        }),
    );
  };
}
