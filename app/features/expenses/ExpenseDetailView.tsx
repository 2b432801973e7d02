/*
 * Shows one expense with its supplier, facts, lines, payments and attachments, and offers the
 * steps that its condition allows. DocumentDetail provides the frame and this class fills in the
 * parts: fetch gets the expense, related adds attachments and the revenue centre's name to the
 * state, and the methods further down draw from both. What may be done is decided by the functions
 * of expenseRules and not here. Changes go through carryOut, whose `run` receives the owner and
 * makes the request.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { ExpensesApi } from '@/api/expenses';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import AttachmentStrip from '@/features/documents/AttachmentStrip';
import { DocumentDetail } from '@/features/invoices/detail/DocumentDetail';
import DocumentHead from '@/features/invoices/detail/DocumentHead';
import { numberOf } from '@/features/invoices/invoiceRules';
import { getExpensePaymentTypeAttributes, getExpenseTypeAttributes } from '@/foundation/captions/documentAttributes';
import { EventType } from '@/foundation/EventManager';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import type { Owner } from '@/foundation/session';
import { expense as expenseTexts } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import { toAmount } from '@/models/amounts';
import type { DocumentLine } from '@/models/documents/BusinessDocument';
import type { Expense, ExpenseLine, ExpensePayment } from '@/models/documents/Expense';
import { ExpenseStatus } from '@/models/documents/values';
import type { ExpenseAttachment } from '@/models/orders/OrderAttachment';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { isDominican } from '@/shell/session/entity';
import type { RecordAction } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountRow from '@/ui/lists/AmountRow';
import PersonRow from '@/ui/lists/PersonRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import Section from '@/ui/parts/Section';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import {
  canAttach,
  canCancel,
  canEdit,
  canPay,
  canSubmit,
  missOfLine,
  missOfTotal,
  problemOf,
  statesOf,
} from './expenseRules';
import { explained } from './explained';
import { loadItemsOf, unitOfLine } from './lineUnits';
import { describeSupplier, portraitOfSupplier } from './suppliers/supplierRow';

const texts = textsOf(expenseTexts, revenueCenters);
/**
 * A function and not a constant, so that ConnectionManager is asked at the time of each call and
 * not while the module loads.
 */
const client = () => ConnectionManager.getInstance(ExpensesApi);

interface Extra {
  /**
   * Kept apart from the expense, so that adding or removing a paper changes the screen without
   * loading the expense again. The list is replaced, never altered in place.
   */
  papers: readonly ExpenseAttachment[];
  revenueCenterName: string | null;
}

/** What was bought, with its papers and payments. */
class ExpenseDetailView extends DocumentDetail<Expense, ScreenProps<{ expenseId: number }>, Extra> {
  /**
   * The picker is mounted in render and opened from the attachments section in more.
   */
  private picker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();

  about() {
    return {
      name: 'ExpenseDetailView',
      title: texts.expense_detail_title,
      testID: 'expense-detail',
      event: EventType.EXPENSE_CHANGED,
    } as const;
  }

  /**
   * What the screen has to draw with until related has answered.
   */
  protected override extra(): Extra {
    return { papers: [], revenueCenterName: null };
  }

  /**
   * Undefined when the route carries no parameters.
   */
  protected override wantedId() {
    return this.props.route.params?.expenseId;
  }

  fetch({ userId, businessId }: Owner) {
    return client().retrieveExpense(userId, businessId, this.wantedId());
  }

  protected override async related({ userId, businessId }: Owner, expense: Expense) {
    // The three run side by side, and one failure rejects them all before the state is set.
    // Attachments are not asked for when the expense names none. The result of loadItemsOf is
    // dropped; it is awaited so that its work is done before setState draws the lines and their
    // units again.
    const [revenueCenterName, papers] = await Promise.all([
      RevenueCenterManager.getInstance().resolveName(expense.businessId, expense.revenueCenterId, null),
      expense.attachments ? client().retrieveExpenseAttachments(userId, businessId, expense.id) : [],
      loadItemsOf(expense),
    ]);
    this.setState({ revenueCenterName, papers });
  }

  // What people do -------------------------------------------------------------------------------------------------------

  protected override openForm({ id }: Expense) {
    navigate(this.props.navigation, Screens.EXPENSE_SALE, { expenseId: id! });
  }
  protected override buttons() {
    // The inherited buttons stay away until the expense is loaded, and after that for as long as
    // it may not be edited.
    return this.state.data && canEdit(this.state.data) ? super.buttons() : null;
  }

  /**
   * Takes the status first and the owner later, which gives the shape that `run` needs:
   * setStatus(ExpenseStatus.CANCELED) sends nothing by itself. The id is read from the state when
   * the request is made, not when the button is drawn.
   */
  private setStatus =
    (status: ExpenseStatus) =>
    ({ userId, businessId }: Owner) =>
      explained(client().updateExpenseStatus(userId, businessId, this.state.data?.id, status));

  protected override actions(expense: Expense): RecordAction<Expense>[] {
    // An empty list means that there is nothing to offer. Otherwise cancelling is the one action,
    // and it carries a question because it is marked as destructive.
    if (!canCancel(expense)) return [];
    return [
      {
        title: texts.expense_cancel,
        icon: 'close-circle-outline',
        destructive: true,
        ask: texts.expense_cancel_confirm,
        run: this.setStatus(ExpenseStatus.CANCELED),
      },
    ];
  }

  /** What was read from a paper may lack something yet, which the form asks for. */
  protected override next(expense: Expense) {
    // problemOf names what is still lacking, so no answer means that the expense is complete. What
    // is required depends on the country, hence the second argument.
    const isWhole = !problemOf(expense, isDominican());
    // Submitting is looked at before paying. An expense that can be submitted gets the submit
    // button when complete and the edit button when not, and the payment below is never reached
    // for it.
    if (canSubmit(expense))
      return isWhole
        ? {
            main: {
              title: texts.expense_submit,
              buttonStyle: this.theme.background_positive,
              // Submitting moves the expense to OPEN. It passes no question along, unlike
              // cancelling.
              onPress: () => this.carryOut({ run: this.setStatus(ExpenseStatus.OPEN) }),
              testID: 'expense-detail-submit',
            },
          }
        : {
            main: { title: texts.word_edit, onPress: () => this.openForm(expense), testID: 'expense-detail-complete' },
          };
    // With nothing to submit and nothing to pay, there is no main button.
    if (!canPay(expense)) return null;
    const pay = () => navigate(this.props.navigation, Screens.EXPENSE_PAYMENT, { expenseId: expense.id! });
    return { main: { title: texts.expense_record_payment, onPress: pay, testID: 'expense-detail-pay' } };
  }

  private handleAttachmentResolved = (file: Upload) => {
    // Taken before the upload starts, so the file goes to the expense that was on the screen when
    // it was picked.
    const { data } = this.state;
    this.carryOut({
      run: async ({ userId, businessId }) => {
        // The server answers with the stored paper, and that one goes into the list, since
        // removing it later needs its id.
        const paper = await client().createExpenseAttachment(userId, businessId, data?.id, file);
        // Works from the list as it is at that moment, so two uploads that end close together both
        // stay. The newest comes first.
        this.setState(({ papers }) => ({ papers: [paper, ...papers] }));
      },
    });
  };

  /**
   * Only opens the question; the request is made when the positive button is pressed.
   */
  private handleOnPressDeleteAttachment = (id: number) =>
    this.dialogComponent.current?.present({
      title: texts.expense_attachment_delete_question,
      buttonPositiveTitle: texts.word_delete,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.carryOut({
          run: async ({ userId, businessId }) => {
            // Waits for the server before the list gets shorter, so a paper whose removal fails
            // stays in sight.
            await client().deleteExpenseAttachment(userId, businessId, this.state.data?.id, id);
            this.setState(({ papers }) => ({ papers: papers.filter(one => one.id !== id) }));
          },
        }),
    });

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected head(expense: Expense) {
    // One value chooses both amount and label, so that a remaining sum never stands under the word
    // for the total.
    const isDue = canPay(expense);
    // False once the expense can no longer be submitted, and then no notice is drawn. A total that
    // does not fit matters just while it can still be put right before submitting.
    const miss = canSubmit(expense) && missOfTotal(expense, expense.total);
    return (
      <>
        <DocumentHead
          title={[getExpenseTypeAttributes(expense.type).text, numberOf(expense)].join(' · ')}
          amount={isDue ? expense.getRemainingAmount() : toAmount(expense.total)}
          label={isDue ? texts.expense_remaining : texts.word_total}
          currency={expense.currency}
          createdAt={expense.createdAt}
          states={statesOf(expense, this.colors)}
          testID="expense-detail"
        />
        {miss && <NoticeStrip icon="alert-outline" text={miss} testID="expense-detail-miss" />}
      </>
    );
  }

  protected party(expense: Expense) {
    const { supplier } = expense;
    // A supplier with an id opens its own page, even while the expense can be edited. Without one,
    // a press leads to the form where a supplier can be chosen, or does nothing when editing is
    // over.
    const choose = canEdit(expense) ? () => this.openForm(expense) : undefined;
    return (
      <Section title={texts.expense_supplier}>
        <PersonRow
          name={supplier?.name ?? texts.expense_supplier_required}
          text={supplier ? describeSupplier(supplier) : undefined}
          {...portraitOfSupplier(supplier?.name ?? null)}
          onPress={
            supplier?.id
              ? () => navigate(this.props.navigation, Screens.SUPPLIER_SUMMARY, { supplierId: supplier.id! })
              : choose
          }
          testID="expense-detail-supplier"
        />
      </Section>
    );
  }

  protected facts({ supplierBillNumber, ncf, invoiceDate, dueDate, legalTipAmount, currency }: Expense) {
    // A missing date stays a falsy value and is never handed to formatDateYear. A legal tip of 0
    // becomes false here, so that it is not written out as an amount of money.
    return [
      [texts.expense_bill_number, supplierBillNumber],
      [texts.expense_dgii_ncf, ncf],
      [texts.expense_invoice_date, invoiceDate && formatDateYear(invoiceDate)],
      [texts.expense_due_date, dueDate && formatDateYear(dueDate)],
      [texts.expense_legal_tip, toAmount(legalTipAmount) > 0 && formatAmount(currency, legalTipAmount)],
      [texts.revenue_center_edit, this.state.revenueCenterName],
    ] as const;
  }

  protected discountOf() {
    return null;
  }
  protected override paidOf({ paid }: Expense) {
    return toAmount(paid);
  }
  protected override unitOf(line: DocumentLine) {
    return unitOfLine(line);
  }
  protected override badgeOf(line: DocumentLine) {
    // Lines are marked as lacking something under the same condition as the notice in head, so
    // both vanish once the expense is submitted. The cast narrows the general line type of the
    // base class to the lines that an expense has.
    const { data } = this.state;
    return data && canSubmit(data) ? missOfLine(line as ExpenseLine, data.currency) : null;
  }

  /**
   * Called just from more, when the expense is loaded, which is what the non-null mark on data
   * relies on. The payment is shown in the currency of its expense, and dated by its creation when
   * it has no date of its own.
   */
  private renderPayment = ({ id, paymentType, paymentDate, createdAt, notes, amount }: ExpensePayment) => {
    const { text, icon } = getExpensePaymentTypeAttributes(paymentType);
    return (
      <AmountRow
        key={id}
        id={id}
        icon={icon}
        name={text}
        text={[formatDateYear(paymentDate ?? createdAt), notes].filter(Boolean).join(' · ')}
        amount={formatAmount(this.state.data!.currency, amount)}
        testID="expense-detail-payment"
      />
    );
  };

  protected override more(expense: Expense) {
    // Read from the state and not from expense.attachments, so that papers just added or removed
    // are shown correctly.
    const { papers } = this.state;
    // While attaching is allowed, the section is there even when empty, with a press to add and a
    // way to remove. Afterwards it appears just for existing papers, which can then be looked at
    // but not removed. With neither there is no section.
    const mayAttach = canAttach(expense);
    return (
      <>
        {!!expense.transactions?.length && (
          <Section title={texts.expense_payment_history}>{expense.transactions.map(this.renderPayment)}</Section>
        )}
        {(mayAttach || papers.length > 0) && (
          <Section
            title={texts.expense_attachments}
            onPress={mayAttach ? () => this.picker.current?.present() : undefined}
            bare={!papers.length}
            testID="expense-detail-add-attachment"
          >
            {papers.length ? (
              <AttachmentStrip
                attachments={papers}
                title={texts.expense_attachments}
                onRemove={mayAttach ? this.handleOnPressDeleteAttachment : undefined}
                testID="expense-detail-attachment"
              />
            ) : (
              <EmptySectionComponent icon="paperclip" title={texts.expense_attachments_empty} style={this.theme.mh24} />
            )}
          </Section>
        )}
      </>
    );
  }

  /**
   * The picker stands beside the document and not within the attachments section, so its ref does
   * not depend on whether that section is drawn.
   */
  override render() {
    return (
      <>
        {super.render()}
        <PickerSelectorComponent
          ref={this.picker}
          title={texts.expense_attachment_add}
          allowDocuments
          keepOriginalMedia
          onPickerResolved={this.handleAttachmentResolved}
          testID="expense-detail-picker"
        />
      </>
    );
  }
}

export default withAppearance(ExpenseDetailView);
