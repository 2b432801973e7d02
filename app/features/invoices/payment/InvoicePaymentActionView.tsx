/*
 * Takes payment for one invoice by tenders handed over here or by a stored card of the customer.
 * Tenders gather in the state until they cover what is due or somebody applies them; sendEntered
 * then reports them together and keeps the invoice that comes back. A stored card is charged only
 * after the entered tenders are recorded, for what is due then. Before all that, loading the
 * invoice looks for a card charge that was left unfinished. Successful payments end in
 * handleOnInvoiceUpdated, which announces the invoice and decides whether the screen is done.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { type Done, once } from '@/api/core/once';
import { InvoicesApi } from '@/api/invoices';
import AddPaymentSelectorComponent from '@/features/checkout/AddPaymentSelectorComponent/AddPaymentSelectorComponent';
import { takesCardsElsewhere } from '@/features/checkout/charge/collected';
import { findWays, offeredWays } from '@/features/checkout/charge/offeredWays';
import type { TenderSheetRequest } from '@/features/checkout/charge/tenderSheet';
import type { TenderEntry } from '@/features/checkout/charge/tenders';
import TenderRows from '@/features/checkout/TenderRows';
import { followInvoices } from '@/features/orders/followColleagues';
import { describeCard } from '@/features/payments/describeCard';
import { PaymentManager } from '@/features/payments/PaymentManager';
import CVVEntryComponent from '@/features/savedCards/CVVEntryComponent';
import { findMissing } from '@/features/savedCards/findMissing';
import { retrieveCards } from '@/features/savedCards/keepCard';
import { StoredCards } from '@/features/savedCards/StoredCards';
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { invoice as invoiceTexts } from '@/foundation/texts/invoice';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { payment } from '@/foundation/texts/payments/payment';
import { transaction } from '@/foundation/texts/transactions/transaction';
import { isDue, sumOf, toAmount } from '@/models/amounts';
import type { Invoice } from '@/models/documents/Invoice';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import type { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import DocumentHead from '../detail/DocumentHead';
import { explained } from '../explained';
import { canPay, numberOf, statesOf } from '../invoiceRules';
import { pendingOf, withoutSurplus, withTender } from './tenders';

const texts = textsOf(invoiceTexts, payment, transaction);
const { CASH, BANK_TRANSFER, PRESENT, CUSTOM } = TransactionTenderType;
const client = () => ConnectionManager.getInstance(InvoicesApi);

interface Params {
  invoiceId: number;
  /** A card may have been charged for it, and nobody has told the cloud. */
  autoRecoverPendingPayment?: boolean;
  recoveryReference?: string | null;
}

interface Extra {
  /** Handed over here; the server does not know of it yet. */
  tenders: readonly TenderEntry[];
  /**
   * Empty until related has read them. They stay empty when the invoice has no requestCustomerId,
   * cannot be paid, or when a recovery has taken over.
   */
  cards: readonly PaymentMethod[];
}

/** What to know of a payment whose answer was lost. */
interface Attempt {
  /**
   * Names the tenders that this attempt carried. Only these leave the state once it has an answer,
   * even if others were entered since.
   */
  tenderIds: string[];
  /**
   * Travels with the attempt, so the change can still be shown when the answer belongs to an
   * earlier one.
   */
  change: number;
}

/** Takes the money for an invoice, at once or in parts. */
class InvoicePaymentActionView extends RecordSummary<Invoice, ScreenProps<Params>, Extra> {
  private tenderSheet = React.createRef<InstanceType<typeof AddPaymentSelectorComponent>>();
  private cardEntry = React.createRef<InstanceType<typeof CVVEntryComponent>>();
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();

  about() {
    return {
      name: 'InvoicePaymentActionView',
      title: texts.invoice_pay,
      testID: 'invoice-payment-action',
      event: EventType.INVOICE_CHANGED,
    } as const;
  }

  protected override extra(): Extra {
    return { tenders: [], cards: [] };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.PENDING_PAYMENT_RECOVERY_REQUIRED, this.handlePendingPaymentRecoveryRequired);
    // The ways are read from offeredWays while drawing and are not part of the state, so the
    // screen has to be redrawn by hand once they are found.
    findWays(() => this.forceUpdate());
    this.props.navigation.addListener('beforeRemove', this.handleBeforeRemove);
    // Reading it anew would look for lost charges, while one may be running.
    this.releases.add(followInvoices(() => {}));
  }

  protected override wantedId() {
    return this.props.route.params?.invoiceId;
  }

  fetch({ userId, businessId }: Owner) {
    return client().retrieveInvoice(userId, businessId, this.wantedId());
  }

  /** Money that a card has paid already comes first; only then can anybody say whether something is left to pay. */
  protected override async related(_: Owner, invoice: Invoice) {
    const { autoRecoverPendingPayment, recoveryReference } = this.props.route.params ?? {};
    const isOpen = await PaymentManager.getInstance().hasRecoverablePendingSaleForInvoice(invoice.id);
    // A recovery that reports success ends the loading here: neither the dialog below nor the
    // stored cards follow. If it returns false, the invoice is treated like one without a lost
    // charge.
    if ((isOpen || autoRecoverPendingPayment) && (await this.recover(recoveryReference))) return;
    if (!canPay(invoice))
      return this.dialogComponent.current?.present({
        title: texts.invoice_payment_not_payable,
        buttonPositiveOnPress: () => this.props.navigation.goBack(),
      });
    const { requestCustomerId } = invoice;
    if (requestCustomerId) this.setState({ cards: await retrieveCards(requestCustomerId) });
  }

  // A card's charge that nobody has heard of -------------------------------------------------------------------------------

  private handlePendingPaymentRecoveryRequired = (asked: EventPayload<'PENDING_PAYMENT_RECOVERY_REQUIRED'>) => {
    const { data } = this.state;
    // Requests for other invoices are ignored, and so are those that come before the invoice is
    // loaded; related does its own search on loading.
    if (data && asked.invoiceId === data.id) void this.recover(asked.reference);
  };

  /**
   * Gives the tender sheet a request that only prepares it, then lets it search for the lost
   * charge. The check must come first, because request reads the invoice without testing it. False
   * also means that there was no invoice or sheet to work with, and related then carries on as
   * usual.
   */
  private async recover(reference: string | null = null) {
    const sheet = this.tenderSheet.current;
    if (!this.state.data || !sheet) return false;
    sheet.present(this.request({ supportedTypes: [PRESENT], prepareOnly: true }));
    return sheet.recoverPendingPaymentTransaction({ auto: true, reference });
  }

  // Money that is handed over ----------------------------------------------------------------------------------------------

  private get due() {
    // What the invoice, as last kept, says is still to be paid. Tenders that were entered but not
    // sent do not lower it.
    return this.state.data?.getRemainingAmount() ?? 0;
  }
  /**
   * What remains once the entered tenders are counted as well. More may be handed over than is
   * due, so callers that show or ask for an amount cut it off at 0.
   */
  private get pending() {
    return pendingOf(this.due, this.state.tenders);
  }

  /**
   * Fills in what the requests to the tender sheet have in common. The given fields are spread
   * last and so win over pending, supportedTypes and the rest. Call it only when the invoice is
   * loaded.
   */
  private request(fields: Partial<TenderSheetRequest>): TenderSheetRequest {
    const invoice = this.state.data!;
    return {
      pending: Math.max(0, this.pending),
      currency: invoice.currency,
      supportedTypes: [],
      invoice,
      skippedTotal: 0,
      tips: [],
      transactionTenderTypesCustom: offeredWays().transactionTenderTypesCustom,
      recordEntered: () => this.recordEntered(),
      ...fields,
    };
  }

  /**
   * With a custom way, the sheet is offered just that one; otherwise the request keeps the whole
   * list.
   */
  private open = (type: TransactionTenderType, custom?: TransactionTenderTypeCustom) =>
    this.tenderSheet.current?.present(
      this.request({ supportedTypes: [type], ...(custom && { transactionTenderTypesCustom: [custom] }) }),
    );

  /** A card on a terminal that the application does not drive. */
  private openElsewhere = (fields: Partial<TenderSheetRequest> = {}) =>
    this.tenderSheet.current?.present(
      this.request({ allowCardExternalTerminal: true, selectCardExternalTerminal: true, ...fields }),
    );

  /**
   * The tender's own value is added back, since it is about to be replaced. With 50 due and 20
   * entered, 30 is pending, but the sheet may ask for 50 while that tender is edited. A card from
   * an outside terminal is told by its flag and not by its type, so it goes back to its own form.
   */
  private handleOnUpdateTender = (tender: TenderEntry) => {
    const known = { tender, pending: Math.max(0, this.pending) + tender.value };
    if (tender.cardExternalTerminal) this.openElsewhere(known);
    else this.tenderSheet.current?.present(this.request({ supportedTypes: [tender.type], ...known }));
  };
  private handleOnRemoveTender = ({ id }: TenderEntry) =>
    this.setState(({ tenders }) => ({ tenders: tenders.filter(one => one.id !== id) }));

  /**
   * The check runs in the callback of setState, when pending already counts the new tender. With
   * 50 due, a first tender of 20 just stays in the list; a second of 30 covers the rest and sends
   * both without another press.
   */
  private handleOnSetTender = (tender: TenderEntry) =>
    this.setState(
      ({ tenders }) => ({ tenders: withTender(tenders, tender) }),
      () => !isDue(this.pending) && this.submitPaymentReceived(),
    );

  /** Money that lies on the counter would be forgotten. */
  private handleBeforeRemove = (event: { preventDefault: () => void }) => {
    const { data: invoice, tenders } = this.state;
    if (!invoice || !canPay(invoice) || !tenders.length) return;
    event.preventDefault();
    // It is being recorded: nobody may give it back any more.
    if (this.isCovered) return;
    // The full sum, surplus included, because this is what would have to be handed back.
    const entered = sumOf(tenders, ({ value }) => value);
    this.dialogComponent.current?.present({
      title: fillText(texts.payment_entered_question, { amount: formatAmount(invoice.currency, entered) }),
      buttonPositiveTitle: texts.payment_entered_save,
      buttonNegativeTitle: texts.payment_entered_return,
      buttonPositiveOnPress: this.submitPaymentReceived,
      // The tenders are emptied first and the screen left only in the callback. Going back raises
      // beforeRemove again, and with tenders still in the state it would be stopped once more.
      buttonNegativeOnPress: () => this.setState({ tenders: [] }, () => this.props.navigation.goBack()),
    });
  };

  /** Tells the server what was handed over. After a lost answer it may be an earlier payment that has counted. */
  private async sendEntered(): Promise<Done<Invoice, Attempt> | null> {
    const owner = session().getOwner();
    // A snapshot of what is sent now. The state is read again after the wait, so a tender entered
    // meanwhile is not lost.
    const { data: invoice, tenders: entered } = this.state;
    if (!owner || !invoice || !entered.length) return null;
    // The surplus is taken off before the amount is summed, so the server is told what counts
    // towards the invoice, and the change is only remembered for display.
    const { tenders, change } = withoutSurplus(this.due, entered);
    const about = { tenderIds: entered.map(({ id }) => id), change };
    const amount = sumOf(tenders, ({ value }) => value);
    const pay = (keyed: InvoicesApi) =>
      keyed.invoicePaymentReceived(owner.userId, owner.businessId, invoice.id, amount, tenders);
    // The ids used below come from done.about and not from about, since the answer may belong to
    // an earlier attempt with other tenders.
    const done = await explained(once(client(), `payment of invoice ${invoice.id}`, about, pay));
    // By their names: another one may be of the same kind and amount.
    const rest = this.state.tenders.filter(({ id }) => !done.about.tenderIds.includes(id));
    // The new invoice and the remaining tenders are kept in one step, or pending would count the
    // same money twice. With 50 due and 20 sent, the answer leaves 30; if the 20 were still
    // listed, only 10 would seem to be pending.
    await this.keep({ data: done.answer, tenders: rest } as object);
    return done;
  }

  /** Before a card is charged beside it. */
  private recordEntered = async () => {
    // Announces the invoice but shows no result or toast, as the payment beside it is still to
    // come. With nothing entered, sendEntered returns null and no event is sent.
    const done = await this.sendEntered();
    if (done) EventManager.getInstance().dispatchEvent(EventType.INVOICE_CHANGED, done.answer);
  };

  private submitPaymentReceived = () =>
    this.act(
      'InvoicePaymentActionView/submitPaymentReceived',
      () => this.sendAll(),
      done => done && this.handleOnInvoiceUpdated(done.answer, done.about.change),
    );

  /** Where an earlier payment has counted whose answer was lost, what covers the rest now is still to be sent. */
  private async sendAll() {
    const done = await this.sendEntered();
    // After the first sending, due is that of the new invoice. Say 50 was due and an earlier 20
    // turns out to have counted: a tender of 30 that is still listed covers the rest and is sent
    // now, while one of 10 would wait for somebody to apply it.
    const isLeft = done?.isEarlier && canPay(done.answer) && this.state.tenders.length > 0 && !isDue(this.pending);
    return isLeft ? this.sendEntered() : done;
  }

  private handleOnInvoiceUpdated = (invoice: Invoice, change = 0) => {
    EventManager.getInstance().dispatchEvent(EventType.INVOICE_CHANGED, invoice);
    const figure = change > 0 ? `${texts.payment_change}: ${formatAmount(invoice.currency, change)}` : undefined;
    // A colleague may have been paid, or have called it off, while the card was charged.
    const back = toAmount(invoice.overpaid);
    const note =
      back > 0 ? fillText(texts.invoice_overpaid, { amount: formatAmount(invoice.currency, back) }) : undefined;
    // With nothing left to pay, the result is shown, and its timeout leads back. Otherwise,
    // tenders that cover the rest are sent at once. If they do not, a toast confirms this part and
    // the screen stays open for the next.
    if (!canPay(invoice)) this.result.current?.present(texts.payment_received, { figure, note });
    else if (this.state.tenders.length && !isDue(this.pending)) this.submitPaymentReceived();
    else this.toastComponent.current?.present(texts.payment_received, 'positive');
  };

  // The customer's own cards -----------------------------------------------------------------------------------------------

  /** The customer need not be there, so a slip of the finger must not take her money. */
  private handleOnPressStoredCard = (card: PaymentMethod) => {
    // Asks about pending, although the charge itself uses due. The entered tenders are recorded in
    // between, which brings the two together: with 50 due and 20 in cash, the question names 30,
    // and 30 is due when the card is charged.
    const amount = formatAmount(this.state.data?.currency ?? null, Math.max(0, this.pending));
    this.dialogComponent.current?.present({
      title: fillText(texts.payment_stored_card_question, { amount, card: describeCard(card) }),
      buttonPositiveTitle: texts.payment_stored_card_charge,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.handleOnOnlinePaymentMethod(card),
    });
  };

  private handleOnOnlinePaymentMethod = (card: PaymentMethod) => {
    const owner = session().getOwner();
    const { data: invoice } = this.state;
    if (!owner || !invoice) return;
    // The label given to once below is the same as in sendEntered. The empty list says that this
    // attempt carried no tenders, so none are dropped if its answer turns up there later.
    const about = { tenderIds: [], change: 0 };
    const { userId, businessId } = owner;
    this.act(
      'InvoicePaymentActionView/handleOnOnlinePaymentMethod',
      async () => {
        // Must come before the charge: it lowers due, which the lines below read anew. Otherwise
        // the card would also pay for what was just handed over.
        await this.recordEntered();
        // The recorded tenders may have covered everything already. The card is then left alone,
        // but the invoice is still returned, so that the payment is finished as usual.
        if (!isDue(this.due)) return this.state.data!;
        const charge = (keyed: InvoicesApi) =>
          keyed.invoiceOnlinePaymentReceived(userId, businessId, invoice.id, card.id, this.due);
        const paid = explained(once(client(), `payment of invoice ${invoice.id}`, about, charge));
        // If findMissing can tell from the failure what the card lacks, the entry form asks for it
        // and then starts this whole method again with the card it passes on. The null keeps the
        // success handler from running meanwhile. Other failures are thrown on to act.
        const done = await paid.catch(failure => {
          const missing = findMissing(failure, card);
          if (!missing) throw failure;
          error('InvoicePaymentActionView/missing', failure);
          this.cardEntry.current?.present({ ...missing, onSuccess: this.handleOnOnlinePaymentMethod });
          return null;
        });
        return done?.answer ?? null;
      },
      paid => paid && this.handleOnInvoiceUpdated(paid),
    );
  };

  // What is seen -----------------------------------------------------------------------------------------------------------

  private renderWay(
    type: TransactionTenderType,
    title = getTransactionTenderAttributes(type).text,
    custom?: TransactionTenderTypeCustom,
  ) {
    // Custom ways all share the type CUSTOM, so their id serves as the key and in the testID; the
    // type alone would give them the same one.
    return (
      <OptionRowComponent
        key={custom?.id ?? type}
        icon={getTransactionTenderAttributes(type).icon}
        title={title}
        onPress={() => this.open(type, custom)}
        testID={`invoice-payment-action-${custom ? `custom-${custom.id}` : type}`}
      />
    );
  }

  private renderWays({ currency }: Invoice) {
    const { cards } = this.state;
    const { transactionTenderTypesCustom, hasTerminal } = offeredWays();
    // There is a row for cards in either case: the one for a driven terminal is left out only if
    // none is there and cards are taken elsewhere, and then the other row is shown.
    const isElsewhere = takesCardsElsewhere();
    return (
      <>
        <Section title={texts.invoice_payment_ways}>
          {this.renderWay(CASH)}
          {(hasTerminal || !isElsewhere) && this.renderWay(PRESENT)}
          {isElsewhere && (
            <OptionRowComponent
              icon="credit-card-wireless"
              title={texts.transaction_tender_card_external_terminal}
              onPress={() => this.openElsewhere()}
              testID="invoice-payment-action-external-terminal"
            />
          )}
          {!ApplicationManager.getInstance().isBankTransferDisabled() && this.renderWay(BANK_TRANSFER)}
          {transactionTenderTypesCustom.map(custom => this.renderWay(CUSTOM, custom.name ?? undefined, custom))}
        </Section>
        {cards.length > 0 && (
          <Section title={texts.transaction_stored_payment_methods} bare>
            <StoredCards
              cards={cards}
              amount={formatAmount(currency, Math.max(0, this.pending))}
              onPress={this.handleOnPressStoredCard}
              testID="invoice-payment-action-stored-card"
            />
          </Section>
        )}
      </>
    );
  }

  sections(invoice: Invoice) {
    const { tenders } = this.state;
    // Counts tenders that are not yet sent, so the head shows what is still to be collected. Once
    // it is no longer due, the ways to pay disappear, while the entered tenders can still be
    // changed or removed.
    const amount = Math.max(0, this.pending);
    return [
      {
        side: true,
        body: (
          <DocumentHead
            title={`${texts.invoice_detail_title} ${numberOf(invoice)}`}
            amount={amount}
            label={texts.invoice_remaining}
            currency={invoice.currency}
            createdAt={invoice.createdAt}
            states={statesOf(invoice, this.colors)}
            testID="invoice-payment-action"
          />
        ),
      },
      {
        side: true,
        // What a colleague has been paid meanwhile is not taken twice.
        body: canPay(invoice) && tenders.length > 0 && (
          <Section bare>
            <TenderRows
              tenders={[...tenders]}
              onPress={this.handleOnUpdateTender}
              onRemove={this.handleOnRemoveTender}
            />
          </Section>
        ),
      },
      { body: isDue(amount) && this.renderWays(invoice) },
    ];
  }

  override renderData(invoice: Invoice) {
    const { tenders } = this.state;
    // The button names what will count towards the invoice, not what was handed over: with 50 due
    // and 60 entered, it says 50. It also allows a part payment, as it is shown from the first
    // tender on.
    const given = formatAmount(
      invoice.currency,
      Math.min(
        toAmount(this.due),
        sumOf(tenders, ({ value }) => value),
      ),
    );
    return (
      <>
        {super.renderData(invoice)}
        {canPay(invoice) && tenders.length > 0 && (
          <ActionBar
            main={{
              title: `${texts.invoice_payment_apply} ${given}`,
              onPress: this.submitPaymentReceived,
              testID: 'invoice-payment-action-partial-apply',
            }}
          />
        )}
      </>
    );
  }

  override render() {
    // The sheets stand beside the summary and not inside renderData, so they do not depend on the
    // invoice being drawn. recover needs the tender sheet's ref while the invoice is still being
    // loaded, and gives up without it.
    return (
      <>
        {super.render()}
        <AddPaymentSelectorComponent
          ref={this.tenderSheet}
          navigation={this.props.navigation}
          onPress={this.handleOnSetTender}
          onInvoiceUpdated={this.handleOnInvoiceUpdated}
          testIDPrefix="invoice-payment-action-set-tender"
        />
        <CVVEntryComponent ref={this.cardEntry} />
        <ActionResultComponent ref={this.result} timeout={2_000} onTimeout={() => this.props.navigation.goBack()} />
      </>
    );
  }
}

export default withAppearance(InvoicePaymentActionView);
