/*
 * Lets a business enter or change an expense with its supplier, details, lines and a payment made
 * along with it. A new draft starts from a given supplier, a bank transaction or nothing; a saved
 * one is fetched by its id. On submit, problem checks the draft and the payment section, then
 * store looks for goods that have already arrived, saves the expense and pays it, in that order.
 * The record field carries the saved id between attempts and payName identifies the payment, so a
 * retry goes on with the same expense. Arrived goods lead to a dialog whose answers submit again.
 */
import { addYears } from 'date-fns/addYears';
import React from 'react';
import { BankingApi } from '@/api/banking';
import { ConnectionManager } from '@/api/ConnectionManager';
import { findLost, once } from '@/api/core/once';
import { type ArrivedGoods, ExpensesApi } from '@/api/expenses';
import RevenueCenterPickerComponent from '@/features/business/RevenueCenterPickerComponent';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { writeQuantity } from '@/features/inventory/stockQuantity';
import { DocumentEditor } from '@/features/invoices/editor/DocumentEditor';
import { getExpenseTypeAttributes } from '@/foundation/captions/documentAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { rightInput, wrongInput } from '@/foundation/format/money';
import { toDate } from '@/foundation/format/readDate';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { dizizov } from '@/foundation/texts/dizizov';
import { expense as expenseTexts } from '@/foundation/texts/expense';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { supplier as supplierTexts } from '@/foundation/texts/supplier';
import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { Expense, ExpenseLine, type ExpensePayment } from '@/models/documents/Expense';
import { Supplier } from '@/models/documents/Supplier';
import { ExpensePaymentType, ExpenseType } from '@/models/documents/values';
import { getDefaultPlace, type Warehouse } from '@/models/inventory/Warehouse';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Currency } from '@/models/places/Currency';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isDominican } from '@/shell/session/entity';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { type BankTransaction, findSupplier, seedBankLine, supplierDisplayName } from './bankLine';
import { aboutItem } from './catalogLine';
import ExpenseLineEditorComponent from './ExpenseLineEditorComponent';
import { canEdit, isNcf, missOfLine, problemOf } from './expenseRules';
import { explained } from './explained';
import { knownCost, loadItemsOf, unitOfLine } from './lineUnits';
import PaymentSection, { withoutChange } from './PaymentSection';
import SupplierPickerCardComponent from './suppliers/SupplierPickerCardComponent';
import type { SuggestedSupplier } from './suppliers/SupplierSelectorComponent';

const texts = textsOf(dizizov, expenseTexts, supplierTexts);

interface Params {
  /** The saved one to change. */
  expenseId?: number;
  /** Whose bill a new one is. */
  supplier?: Supplier;
  /** What has left the bank already, and becomes an expense. */
  bankTransaction?: BankTransaction;
}

/** What is wrong, with the way to where it is put right. */
const leadTo = (title: string, buttonPositiveTitle: string, buttonPositiveOnPress: () => void) => ({
  ...{ title, buttonPositiveTitle, buttonPositiveOnPress, buttonNegativeTitle: texts.word_cancel },
});

/** Some of it lies in the stock already. */
class Arrived extends Error {
  /**
   * Keeps the goods on the error because presentFailure names them in its question and matches
   * them to lines by itemId.
   */
  constructor(readonly goods: readonly ArrivedGoods[]) {
    super('Goods have come before their bill');
  }
}

/** What the business has bought, while it is written down. */
class ExpenseSaleView extends DocumentEditor<ExpenseLine, Expense, ExpensesApi, ScreenProps<Params>> {
  /**
   * Made once per view, so a second press looks for the payment under the name that the first one
   * used, while another view gets a name of its own.
   */
  private readonly payName = `payment of a new expense ${newUuid()}`;
  /**
   * Null while closing renders nothing, so its readers use optional chaining and take a missing
   * section as no payment.
   */
  private payment = React.createRef<InstanceType<typeof PaymentSection>>();
  private supplierCard = React.createRef<InstanceType<typeof SupplierPickerCardComponent>>();
  /**
   * Held outside the state; particulars prefers it to the writtenSupplier of the draft.
   */
  private suggested: SuggestedSupplier | null = null;
  /** Its payment was typed here and has not counted yet, though the expense itself has. */
  private isToPay = false;
  /**
   * Null until loadWarehouses has finished, and still null if it failed; linesOf then passes null
   * on to aboutItem.
   */
  private place: Warehouse | null = null;
  /**
   * Stops linesOf from replacing the type once a person has picked one.
   */
  private hasChosenType = false;
  /** Somebody has said that the goods came with the bill. */
  private hasNewGoods = false;

  about() {
    return {
      name: 'ExpenseSaleView',
      title: this.isNew ? texts.expense_new : texts.expense_edit,
      testID: 'expense-sale',
    };
  }

  private get params(): Params {
    return this.props.route.params ?? {};
  }

  /**
   * Builds the first draft from the route. A supplier takes precedence over a bank transaction,
   * and with neither the draft holds just the type SUPPLIES, which linesOf may later turn into
   * COST_OF_SALES.
   */
  begin() {
    const { supplier, bankTransaction } = this.props.route.params ?? {};
    const begun = new Expense().copyWith({ type: ExpenseType.SUPPLIES });
    if (supplier) return begun.copyWith({ supplier: new Supplier().deserialize(supplier), supplierId: supplier.id });
    if (!bankTransaction) return begun;
    // The bank's date becomes the invoice date, and its currency is lowered, as DOP to dop, or
    // stays null if there is none. The supplier is left open for resolveBankSupplier.
    const { date } = bankTransaction;
    // Banks write it in capitals.
    const currency = (bankTransaction.currency?.toLowerCase() ?? null) as Currency | null;
    const items = seedBankLine(bankTransaction, texts.dizizov_expense_from_bank_line);
    return begun.copyWith({ items, currency, invoiceDate: toDate(date) });
  }

  protected override mustFetch() {
    return !!this.props.route.params?.expenseId;
  }
  protected override async fetch({ userId, businessId }: Owner) {
    const expense = await this.client().retrieveExpense(userId, businessId, this.params.expenseId);
    // The expense is returned without waiting for its items. Loading them sets no state here,
    // hence the forced render once they are there.
    void loadItemsOf(expense).then(() => this.forceUpdate());
    return expense;
  }

  override componentDidMount() {
    // Both loads run unawaited and log their own failures, so neither the warehouses nor the
    // supplier search holds up the form.
    super.componentDidMount();
    this.loadWarehouses();
    this.resolveBankSupplier();
  }

  client() {
    return ConnectionManager.getInstance(ExpensesApi);
  }
  preview(client: ExpensesApi, { userId, businessId }: Owner, item: Expense) {
    return client.previewExpenseTotals(userId, businessId, item);
  }
  create(client: ExpensesApi, { userId, businessId }: Owner, item: Expense) {
    return client.createExpense(userId, businessId, item);
  }
  update(client: ExpensesApi, { userId, businessId }: Owner, item: Expense) {
    return client.updateExpense(userId, businessId, item.id, item);
  }

  protected statusField() {
    return 'expenseStatus' as const;
  }

  /** Where goods from the catalog go unless somebody says otherwise. */
  private async loadWarehouses() {
    const { userId, businessId } = session().getOwner() ?? {};
    try {
      // Setting this field renders nothing, which is enough because linesOf reads it at the moment
      // products are picked.
      this.place = getDefaultPlace(await ItemManager.getInstance().getWarehouses(userId, businessId));
    } catch (failure) {
      error('ExpenseSaleView/refreshWarehouses', failure);
    }
  }

  // The supplier of a bank line --------------------------------------------------------------------------------------------

  private async resolveBankSupplier() {
    const { description } = this.params.bankTransaction ?? {};
    const { userId, businessId } = session().getOwner() ?? {};
    // A blank description gives nothing to search by, and a supplier already on the draft is kept.
    if (!description?.trim() || this.state.draft.supplier?.id) return;
    try {
      const found = await findSupplier(description, query =>
        this.client().searchSuppliers(userId, businessId, { query, page: 0, pageSize: 50 }),
      );
      // Asked a second time because somebody may have picked a supplier while the search was
      // running, and that choice must not be overwritten.
      if (this.state.draft.supplier?.id) return;
      if (found) this.handleOnSupplierSelected(found);
      else this.offerSupplier(supplierDisplayName(description));
    } catch (failure) {
      error('ExpenseSaleView/resolveBankSupplier', failure);
    }
  }

  private offerSupplier(name: string) {
    this.suggested = { name };
    // The replacer is a function because dollar patterns in a plain string would be interpreted: a
    // name such as A$$B would come out as A$B.
    this.dialogComponent.current?.present({
      title: texts.dizizov_expense_create_supplier.replace(':name', () => name),
      buttonPositiveTitle: texts.supplier_add,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => navigate(this.props.navigation, Screens.SUPPLIER_DETAIL, { name }),
    });
  }

  private handleOnChooseType = (type: ExpenseType) => {
    this.hasChosenType = true;
    this.change({ type });
  };

  /**
   * Both fields change together, or the draft could show one supplier and point to another.
   */
  private handleOnSupplierSelected = (supplier: Supplier) => this.change({ supplier, supplierId: supplier.id });

  // Lines ------------------------------------------------------------------------------------------------------------------

  protected newLine() {
    return new ExpenseLine().copyWith({ type: 'product' });
  }
  protected lineEditor() {
    return ExpenseLineEditorComponent;
  }
  protected override emptyText() {
    return texts.expense_lines_empty;
  }
  protected override lineProps() {
    // What becomes of the goods is settled once the bill counts.
    return { withoutDiscounts: true, withoutCatalog: this.isIssued(), isReceived: this.isIssued() };
  }
  protected override unitOf(line: ExpenseLine) {
    return unitOfLine(line);
  }
  protected override badgeOf(line: ExpenseLine) {
    return missOfLine(line, this.getCurrency());
  }

  /** Whoever reads a bill off finds its prices without taxes. */
  protected override beginLine() {
    return super.beginLine().copyWith({ taxIncluded: false });
  }

  /** An item has one line, what it has cost the last time, and goes to the first warehouse. */
  protected override linesOf(products: readonly OrderProduct[]) {
    const { place } = this;
    // Item ids already on the draft. A line without one turns into an empty array, which flatMap
    // drops.
    const known = new Set((this.state.draft.items ?? []).flatMap(({ itemId }) => itemId ?? []));
    // Set.add returns the set, which is truthy, so the filter remembers an item while letting it
    // through. With item 7 on the draft and 7, 9 and 9 picked, one line for 9 remains. Lines
    // without an itemId pass.
    const lines = super.linesOf(products).filter(({ itemId }) => !itemId || (!known.has(itemId) && known.add(itemId)));
    // Tax offices and figures tell goods to sell from what the shop uses up.
    if (lines.length && this.isNew && !this.hasChosenType) this.change({ type: ExpenseType.COST_OF_SALES });
    // In the example above three products give one line, and the person is told why two are
    // missing.
    if (lines.length < products.length)
      this.dialogComponent.current?.present({ title: texts.expense_duplicate_item_line });
    return lines.map(line => {
      const product = products.find(({ itemId }) => itemId && itemId === line.itemId);
      const item = product?.item;
      // A product with customPricing keeps its own price. Without a known cost, or with a cost of
      // 0, no amount is set below and taxIncluded follows the setting for sale prices instead.
      const cost = product?.customPricing ? null : knownCost(item);
      return line.copyWith({
        ...aboutItem(item, place),
        // What is known of it is a cost without taxes, or the price at which it is sold.
        ...(cost
          ? { amount: cost }
          : { taxIncluded: ApplicationManager.getInstance().getEntityOption()?.taxSaleIncluded === true }),
      });
    });
  }

  // Saving -----------------------------------------------------------------------------------------------------------------

  protected override problem(draft: Expense) {
    const isDraft = this.asksForDraft();
    // Tested ahead of the other rules: a draft can't carry a payment, so the switch must be off or
    // the expense submitted as open.
    if (isDraft && this.payment.current?.read()) return texts.expense_paid_draft_error;
    const problem = problemOf(draft, isDominican());
    const card = this.supplierCard.current;
    // This problem and the next are put right on the supplier card, so the dialog's button calls
    // the card's own handlers. If the card isn't mounted, the button does nothing.
    if (problem === texts.expense_supplier_required)
      return leadTo(problem, texts.expense_select_supplier, () => card?.handleOnPress());
    if (problem === texts.expense_supplier_tax_id_invalid)
      return leadTo(problem, texts.word_edit, () => card?.handleOnPressEdit());
    // The payment is checked last, once the expense itself has no problem.
    return problem ?? this.payment.current?.problem() ?? null;
  }

  /**
   * What follows may fail after it was stored: whoever presses again changes the same one, and pays it once, whatever has
   * become of the answers.
   */
  override save(owner: Owner, draft: Expense): Promise<Expense> {
    // store has to save through super.save; calling this method from there would recurse without
    // end.
    return explained(this.store(owner, draft));
  }

  /** Goods that came with a delivery note would count twice. */
  private async lookForGoods({ userId, businessId }: Owner, draft: Expense) {
    const stocked = draft.items?.filter(line => line.itemId && line.trackInventory) ?? [];
    // Without the hasNewGoods test, the dialog would come back after somebody has answered that
    // these goods are new.
    if (!stocked.length || this.isIssued() || this.hasNewGoods) return;
    const items = draft.copyWith({ items: stocked });
    // The preview gets the stocked lines alone, and of its answer just arrived is used here.
    // Throwing ends store before anything is saved.
    const { arrived } = await this.client().previewExpenseTotals(userId, businessId, items);
    if (arrived.length) throw new Arrived(arrived);
  }

  protected override presentFailure(failure: unknown) {
    if (!(failure instanceof Arrived)) return super.presentFailure(failure);
    const { goods } = failure;
    // Repeats the submit in the mode that was asked for, draft or open.
    const again = () => this.submitAs(this.asksForDraft() ? 'draft' : 'open');
    const leaveOut = () => {
      const hasCome = ({ itemId }: ExpenseLine) => goods.some(one => one.itemId === itemId);
      const lines = this.state.draft.items ?? [];
      // With trackInventory off, lookForGoods passes over these lines on the next submit. If 7 has
      // arrived and 9 hasn't, the line for 9 goes on tracking its stock.
      this.change({ items: lines.map(line => (hasCome(line) ? line.copyWith({ trackInventory: false }) : line)) });
      // The empty update is there for its callback: React runs it after the state has been
      // updated, so the new submit sees the changed lines and not the old ones.
      this.setState({}, again);
    };
    const add = () => {
      // Stays set as long as the view lives, so later submits skip the question too.
      this.hasNewGoods = true;
      again();
    };
    this.dialogComponent.current?.present({
      title: fillText(texts.expense_arrived, {
        goods: goods.map(({ name, quantity }) => `${name} (${writeQuantity(quantity)})`).join(', '),
      }),
      ...{ buttonPositiveTitle: texts.expense_arrived_same, buttonPositiveOnPress: leaveOut },
      ...{ buttonNegativeTitle: texts.expense_arrived_other, buttonNegativeOnPress: add },
    });
  }

  private async store(owner: Owner, draft: Expense): Promise<Expense> {
    // Comes first because it may throw, and nothing should be stored before the person has
    // answered.
    await this.lookForGoods(owner, draft);
    // Read from record and not from the draft, because record holds the id that an earlier attempt
    // has saved.
    const { id } = this.record;
    const payment = this.payment.current?.read() ?? null;
    // If the expense gets issued but its payment fails, this keeps the payment section on screen.
    // Otherwise closing would hide it and the next press would read no payment.
    this.isToPay = !!payment;
    // A payment found under payName counts as made, even if its answer didn't get here. Without an
    // id no earlier press has saved anything, so the lookup is skipped.
    const isPaid = !!id && !!(await findLost(this.client(), this.payName));
    if (isPaid || (id && this.params.bankTransaction)) {
      // A retry for a bank transaction asks for the stored expense as well, since reconciling
      // doesn't go through payName and leaves nothing there to find.
      const known = await this.client().retrieveExpense(owner.userId, owner.businessId, id);
      // An expense that can't be edited any longer is returned as it stands, with neither a save
      // nor another payment.
      if (!canEdit(known)) return known;
      // The payment is made, so the changes are saved and pay is left out.
      if (isPaid) return super.save(owner, draft.copyWith({ id }));
    }
    const saved = await super.save(owner, draft.copyWith({ id }));
    // Must come before pay: if the payment throws, the next press finds this id and works on the
    // same expense instead of creating another.
    this.record = saved;
    return payment ? this.pay(owner, saved, payment) : saved;
  }

  private async pay({ userId, businessId }: Owner, saved: Expense, typed: ExpensePayment): Promise<Expense> {
    const { bankTransaction } = this.params;
    if (bankTransaction) {
      const { businessId: account, transactionId } = bankTransaction;
      // Takes the businessId of the bank transaction, not that of the owner. What the payment
      // section holds isn't sent, and the expense is read again to return its state after
      // reconciling.
      await ConnectionManager.getInstance(BankingApi).reconcileDizizovExpense(account, transactionId, saved.id);
      return this.client().retrieveExpense(userId, businessId, saved.id);
    }
    // What is due comes from the saved expense, not from the total on screen. An untouched amount
    // pays exactly that. A typed one goes through withoutChange: 1000 in cash against 950 due is
    // recorded as 950.
    const due = saved.getRemainingAmount();
    const payment = this.payment.current?.isWhole() ? typed.copyWith({ amount: due }) : withoutChange(typed, due);
    const about = { expenseId: saved.id };
    // Has to use the same payName that store hands to findLost; with different names a retry
    // wouldn't recognize the payment and could make it twice.
    const { answer } = await once(this.client(), this.payName, about, keyed =>
      keyed.recordExpensePayment(userId, businessId, saved.id, payment),
    );
    return answer;
  }

  protected override buttons() {
    const { main, other } = super.buttons();
    // Until the expense is issued the main button gets its own title; afterwards the inherited one
    // stays.
    return { main: this.isIssued() ? main : { ...main, title: texts.expense_submit }, other };
  }

  protected override announce(saved: Expense) {
    EventManager.getInstance().dispatchEvent(EventType.EXPENSE_CHANGED, saved);
  }
  protected override leave({ id }: Expense) {
    leaveFor(this.props.navigation, Screens.EXPENSE_DETAIL, { expenseId: id! });
  }

  // What is seen -----------------------------------------------------------------------------------------------------------

  private renderDetails() {
    // Read here because a filled ncf makes the invoice date required in a Dominican business;
    // blanks don't count. Invoice dates range from ten years back to one year ahead, due dates up
    // to ten years ahead. Archived revenue centers are allowed for a saved expense, which may
    // already point to one.
    const { ncf } = this.state.draft;
    const types = Object.values(ExpenseType).map(value => ({ value, title: getExpenseTypeAttributes(value).text }));
    return (
      <Section title={texts.word_details} fields>
        <ChoiceField
          {...this.bindValue('type')}
          onChange={this.handleOnChooseType}
          options={types}
          placeholder={texts.expense_type}
          required
        />
        <DateField
          {...this.bindValue('invoiceDate')}
          placeholder={texts.expense_invoice_date}
          required={isDominican() && !!ncf?.trim()}
          minDate={addYears(new Date(), -10)}
          maxDate={addYears(new Date(), 1)}
        />
        <DateField
          {...this.bindValue('dueDate')}
          placeholder={texts.expense_due_date}
          minDate={addYears(new Date(), -10)}
          maxDate={addYears(new Date(), 10)}
        />
        <TextInputComponent
          {...this.bind('supplierBillNumber')}
          placeholder={texts.expense_bill_number}
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={60}
        />
        {isDominican() && (
          <>
            <TextInputComponent
              {...this.bind('ncf')}
              placeholder={texts.expense_dgii_ncf}
              onValidate={text => (isNcf(text) ? rightInput() : wrongInput(texts.expense_ncf_invalid))}
              autoCapitalize="characters"
              autoCorrect={false}
              maxLength={19}
            />
            <AmountField
              {...this.bindValue('legalTipAmount')}
              placeholder={texts.expense_legal_tip}
              currency={this.getCurrency()}
            />
          </>
        )}
        <RevenueCenterPickerComponent
          businessId={session().getBusiness()?.id}
          allowArchived={!this.isNew}
          {...this.bindChoice('revenueCenterId')}
        />
        <TextInputComponent
          {...this.bind('notes')}
          placeholder={texts.word_notes}
          multiline
          maxLength={512}
          autoCapitalize="sentences"
        />
      </Section>
    );
  }

  protected particulars() {
    return (
      <>
        <SupplierPickerCardComponent
          ref={this.supplierCard}
          navigation={this.props.navigation}
          supplier={this.state.draft.supplier}
          suggested={this.suggested ?? this.state.draft.writtenSupplier}
          onSupplier={this.handleOnSupplierSelected}
          testIDPrefix="expense-sale-supplier"
        />
        {this.renderDetails()}
      </>
    );
  }

  protected override closing() {
    // An issued expense shows no payment section, unless a payment typed here still has to go
    // through.
    if (this.isIssued() && !this.isToPay) return null;
    const { bankTransaction } = this.params;
    const { amount = 0, date = null } = bankTransaction ?? {};
    // A bank transaction fixes the amount, way and date. Without one this is undefined, and the
    // person fills in the payment.
    const known = bankTransaction && {
      ...{ amount, paymentType: ExpensePaymentType.BANK_TRANSFER, paymentDate: toDate(date) },
    };
    return (
      <PaymentSection
        ref={this.payment}
        currency={this.getCurrency()}
        total={this.state.totals?.total ?? toAmount(this.record.total)}
        known={known}
        testID="expense-sale-payment"
      />
    );
  }
}

export default withAppearance(ExpenseSaleView);
