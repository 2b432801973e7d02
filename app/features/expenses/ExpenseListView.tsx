/*
 * Lists expenses in a tray with filters and leads on to what can be done with them: open, edit,
 * pay, or read a supplier's paper into a new draft. DocumentTray is the frame; the methods here
 * supply its words, its query, its rows and the next step for an expense. The filters sit in the
 * tray's state, and page() turns them into what the search takes. The supplier filter needs two
 * methods at once: renderBoard() mounts the selector, and moreFilters() opens it through the ref.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { ExpensesApi } from '@/api/expenses';
import { numberOf } from '@/features/invoices/invoiceRules';
import DocumentRow from '@/features/invoices/tray/DocumentRow';
import { DocumentTray, type QuickStep } from '@/features/invoices/tray/DocumentTray';
import { getExpenseStatusAttributes, getExpenseTypeAttributes } from '@/foundation/captions/documentAttributes';
import { EventType } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { expense as expenseTexts } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import { supplier as supplierTexts } from '@/foundation/texts/supplier';
import { toAmount } from '@/models/amounts';
import type { Expense } from '@/models/documents/Expense';
import type { Supplier } from '@/models/documents/Supplier';
import { ExpensePaymentStatus, ExpenseStatus, ExpenseType } from '@/models/documents/values';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { FilterField } from '@/ui/archetypes/FilterSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Panel from '@/ui/parts/Panel';
import { canPay, canSubmit, describeDue, statesOf } from './expenseRules';
import SupplierSelectorComponent from './suppliers/SupplierSelectorComponent';
import { portraitOfSupplier } from './suppliers/supplierRow';

const texts = textsOf(expenseTexts, supplierTexts);
/**
 * Fetched at each use and not once when the module loads.
 */
const client = () => ConnectionManager.getInstance(ExpensesApi);

/** Everything that was bought, and what is still to be paid. A supplier's paper becomes a draft here. */
class ExpenseListView extends DocumentTray<Expense> {
  private suppliers = React.createRef<InstanceType<typeof SupplierSelectorComponent>>();

  /**
   * The event is the one that ExpensePaymentActionView dispatches with the changed expense, which
   * ties this list to that screen.
   */
  about() {
    return {
      name: 'ExpenseListView',
      testID: 'expenses-tray',
      title: texts.expenses_title,
      empty: texts.expenses_empty,
      emptyText: texts.expenses_empty_text,
      icon: 'receipt-text-outline',
      add: texts.expense_new,
      event: EventType.EXPENSE_CHANGED,
      table: true,
      lineFrom: 88,
    } as const;
  }

  /**
   * These are payment statuses, which is why page() sends the chosen one as paymentStatus. The
   * status of the expense itself is a filter of its own, expenseStatus.
   */
  protected statuses() {
    return { mode: 'expense', values: Object.values(ExpensePaymentStatus) } as const;
  }

  page({ userId, businessId }: Owner, from: number, limit: number) {
    // The filter holds the whole supplier, since its name is shown, but the search takes an id: {
    // supplier: { id: 7 } } becomes { supplierId: 7 }. A filter that is not set adds no key,
    // because spreading undefined adds nothing.
    const { supplier, ...query } = this.query(from, limit) as { supplier?: Supplier };
    const { status } = this.state.filter;
    return client().searchExpenses(userId, businessId, {
      ...query,
      ...(supplier && { supplierId: supplier.id }),
      ...(status && { paymentStatus: status }),
    });
  }

  row(expense: Expense) {
    const { id, supplier, supplierBillNumber, currency, total } = expense;
    // Without a supplier the row is named by the type of the expense, and without the supplier's
    // bill number it shows the expense's own. Only the first of statesOf() is used, so the order
    // of that list decides what is seen.
    return new DocumentRow({
      id,
      name: supplier?.name ?? getExpenseTypeAttributes(expense.type).text,
      ...portraitOfSupplier(supplier?.name ?? null),
      number: supplierBillNumber ?? numberOf(expense),
      ...describeDue(expense),
      amount: toAmount(total),
      currency,
      state: statesOf(expense, this.colors)[0] as ReturnType<typeof getExpenseStatusAttributes>,
      onPress: () => this.open(expense),
      testID: 'expenses-tray-row',
    });
  }

  /**
   * Null stands for a new expense and opens the entry screen without an id; next() opens the same
   * screen with one for editing.
   */
  open(expense: Expense | null) {
    const { navigation } = this.props;
    if (expense) navigate(navigation, Screens.EXPENSE_DETAIL, { expenseId: expense.id! });
    else navigate(navigation, Screens.EXPENSE_SALE, {});
  }

  protected next(expense: Expense): QuickStep | null {
    const { navigation } = this.props;
    const expenseId = expense.id!;
    // Asked before canPay(), so an expense that passes both offers editing. One that passes
    // neither has no quick step.
    if (canSubmit(expense))
      return {
        name: 'edit',
        title: texts.word_edit,
        take: () => navigate(navigation, Screens.EXPENSE_SALE, { expenseId }),
      };
    if (!canPay(expense)) return null;
    const take = () => navigate(navigation, Screens.EXPENSE_PAYMENT, { expenseId });
    return { name: 'pay', title: texts.expense_record_payment, take };
  }

  // A supplier's paper -----------------------------------------------------------------------------------------------------

  protected override papers() {
    // Read once per call, so the read and attach returned together name the same owner; without
    // one, both ids are null. Reading runs on the client that it is handed, while attaching
    // fetches its own and needs the id of the expense that came out.
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    return {
      title: texts.expense_from_image,
      client: client(),
      act: 'expense from a paper',
      read: (keyed: ExpensesApi, file: Upload) => keyed.generateExpenseFromFile(userId, businessId, file),
      attach: (expense: Expense, file: Upload) =>
        client().createExpenseAttachment(userId, businessId, expense.id, file),
    };
  }

  protected override buttons() {
    return (
      <IconButton
        icon="camera-outline"
        label={texts.expense_from_image}
        accent
        onPress={this.readPaper}
        testID="expenses-tray-camera"
      />
    );
  }

  /** The first thing that people want to know of all this. */
  protected override header() {
    // While a filter is on, the way to the suppliers makes room for the results.
    if (this.isFiltered()) return null;
    return (
      <Panel first>
        <OptionRowComponent
          icon="truck-outline"
          title={texts.suppliers_title}
          subtitle={texts.suppliers_text}
          onPress={() => navigate(this.props.navigation, Screens.SUPPLIER_MANAGER, {})}
          testID="expenses-tray-suppliers"
        />
      </Panel>
    );
  }

  protected override moreFilters(): FilterField[] {
    // The name "supplier" must match the key that page() takes out of the query; under another
    // name the whole object would go on to the search.
    return [
      {
        kind: 'pick',
        name: 'supplier',
        label: texts.expense_supplier,
        text: (supplier: Supplier) => supplier.name ?? '',
        // The selector answers with a list, of which the first is taken. Before it is mounted the
        // ref is null and nothing opens.
        pick: choose => this.suppliers.current?.present(undefined, ([supplier]) => choose(supplier)),
      },
      {
        kind: 'choices',
        name: 'type',
        label: texts.expense_type,
        choices: Object.values(ExpenseType).map(value => ({ value, text: getExpenseTypeAttributes(value).text })),
      },
      {
        kind: 'choices',
        name: 'expenseStatus',
        label: texts.expense_filter_status,
        choices: Object.values(ExpenseStatus).map(value => ({ value, text: getExpenseStatusAttributes(value).text })),
      },
    ];
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <SupplierSelectorComponent ref={this.suppliers} />
      </>
    );
  }
}

export default withAppearance(ExpenseListView);
