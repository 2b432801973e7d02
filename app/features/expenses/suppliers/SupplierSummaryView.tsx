/*
 * Shows one supplier's contact facts, spending figures and latest expenses on a single page. The
 * route's supplier id drives everything: fetch reads the supplier and its expenses together, puts
 * the expenses into state and returns the supplier as the page's record. The figures and the short
 * list are both worked out from that same array of expenses, so they can't disagree about what was
 * read. A change to an expense of this supplier loads the page again, and presses lead on to the
 * form, an expense, the full list or a new expense.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ExpensesApi } from '@/api/expenses';
import { taxIdLabel } from '@/features/customers/taxIdLabel';
import { getExpenseTypeAttributes } from '@/foundation/captions/documentAttributes';
import { formatDateYear } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { expense as expenseTexts } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import { supplier as supplierTexts } from '@/foundation/texts/supplier';
import { toAmount } from '@/models/amounts';
import type { Expense } from '@/models/documents/Expense';
import type { Supplier } from '@/models/documents/Supplier';
import { navigate, push } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountRow from '@/ui/lists/AmountRow';
import FactRow from '@/ui/lists/FactRow';
import FigureTiles from '@/ui/lists/FigureTiles';
import PersonRow from '@/ui/lists/PersonRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import NoteComponent from '@/ui/parts/NoteComponent';
import Section from '@/ui/parts/Section';
import { statesOf } from '../expenseRules';
import { computeSummary } from './spending';
import { portraitOfSupplier } from './supplierRow';

const texts = textsOf(supplierTexts, expenseTexts);

/**
 * Size of the one page of expenses that is read. The figures count at most these 200, while the
 * list below them shows the first 8.
 */
const MOST_READ = 200;
const MOST_SHOWN = 8;

/** One supplier with what the business has bought there, paid, and still owes. */
class SupplierSummaryView extends RecordSummary<Supplier, ScreenProps<{ supplierId: number }>, { bought: Expense[] }> {
  about() {
    return {
      name: 'SupplierSummaryView',
      title: texts.supplier_summary_title,
      testID: 'supplier-summary',
      event: 'SUPPLIER_CHANGED',
      key: 'supplier',
    } as const;
  }

  /**
   * An empty array rather than null, since the figures and the list read bought without checking
   * it.
   */
  protected override extra() {
    return { bought: [] };
  }

  override componentDidMount() {
    super.componentDidMount();
    // Expense events for other suppliers are ignored. The comparison is strict, which works
    // because wantedId turns the route's value into a number.
    this.listen('EXPENSE_CHANGED', ({ supplierId }) => supplierId === this.wantedId() && this.loadData(true));
  }

  protected override wantedId() {
    // Without the parameter this is NaN, which equals nothing, so the listener above would then
    // never match.
    return Number(this.props.route.params?.supplierId);
  }

  async fetch({ userId, businessId }: Owner) {
    const client = ConnectionManager.getInstance(ExpensesApi);
    const supplierId = this.wantedId();
    // Both requests run at the same time. If either fails, the whole fetch fails and bought keeps
    // its former value.
    const [supplier, bought] = await Promise.all([
      client.retrieveSupplier(userId, businessId, supplierId),
      client.searchExpenses(userId, businessId, { supplierId, page: 0, pageSize: MOST_READ }),
    ]);
    // Has to be stored here, because the return value carries the supplier alone.
    this.setState({ bought });
    return supplier;
  }

  protected override openForm({ id }: Supplier) {
    navigate(this.props.navigation, Screens.SUPPLIER_DETAIL, { supplierId: id! });
  }

  private openExpense = (expenseId: number) => navigate(this.props.navigation, Screens.EXPENSE_DETAIL, { expenseId });
  /**
   * The full list takes its filter as a JSON string. It holds the supplier's id and also the name,
   * which is undefined as long as the supplier isn't loaded.
   */
  private handleOnPressAll = () =>
    push(this.props.navigation, Screens.EXPENSE_LIST, {
      advancedSearchQuerySerialized: JSON.stringify({ supplier: { id: this.wantedId(), name: this.state.data?.name } }),
    });

  protected override floating(supplier: Supplier) {
    return {
      title: texts.expense_new,
      // Hands over the whole supplier, so the new expense starts out with it.
      onPress: () => navigate(this.props.navigation, Screens.EXPENSE_SALE, { supplier }),
    };
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private write = (amount: number) => formatAmount(session().getCurrency() as never, amount);

  private renderFigures() {
    // Worked out anew on each rendering and kept nowhere, so it can't lag behind bought. Canceled
    // and void expenses are left out of these figures, though the list below still shows them.
    // With totals of 100 and 50 and a void one of 30, the count is 2 and the average 75.
    const summary = computeSummary(this.state.bought);
    // Null if no counted expense has a date; the tile then shows a dash.
    const { lastExpenseDate } = summary;
    const figures = [
      { label: texts.supplier_total_spent, value: this.write(summary.totalSpent), icon: 'bank-transfer-out' },
      { label: texts.supplier_total_owed, value: this.write(summary.totalOwed), icon: 'clock-alert-outline' },
      { label: texts.supplier_expense_count, value: String(summary.totalExpenses), icon: 'receipt-text-outline' },
      { label: texts.supplier_expense_average, value: this.write(summary.averageExpense), icon: 'table-column' },
      {
        label: texts.supplier_last_expense,
        value: lastExpenseDate ? formatDateYear(lastExpenseDate) : '—',
        icon: 'calendar-arrow-right',
      },
    ];
    return (
      <View style={this.theme.mt16}>
        <FigureTiles figures={figures} testID="supplier-summary-figure" />
      </View>
    );
  }

  private renderExpense = (expense: Expense) => {
    // The invoice date goes before the date of creation, and the supplier's own bill number before
    // the sequence. Whichever part is missing is dropped together with its separator.
    const { id, type, currency, total, invoiceDate, createdAt, supplierBillNumber, sequence } = expense;
    // An expense can have several states; the row has room for the first one.
    const [state] = statesOf(expense, this.colors);
    const { text, icon } = getExpenseTypeAttributes(type);
    return (
      <AmountRow
        key={id}
        id={id}
        icon={icon}
        name={[formatDateYear(invoiceDate ?? createdAt), supplierBillNumber ?? sequence].filter(Boolean).join(' · ')}
        text={`${text} · ${state.text}`}
        amount={formatAmount(currency, toAmount(total))}
        onPress={() => this.openExpense(id!)}
        testID="supplier-summary-expense"
      />
    );
  };

  private renderExpenses() {
    const { bought } = this.state;
    // With no expenses this is false, and spreading false adds no props, so the section gets no
    // link to the full list.
    const all = bought.length > 0 && { link: texts.word_view_all, onPress: this.handleOnPressAll };
    return (
      <Section
        title={texts.supplier_recent_expenses}
        {...all}
        testID="supplier-summary-view-all-expenses"
        bare={!bought.length}
      >
        {bought.slice(0, MOST_SHOWN).map(this.renderExpense)}
        {!bought.length && (
          <EmptySectionComponent
            icon="receipt-text-outline"
            title={texts.supplier_recent_expenses_empty}
            style={this.theme.mh24}
          />
        )}
      </Section>
    );
  }

  sections({ name, taxId, email, phone, notes }: Supplier) {
    // Facts that are missing or blank get no row: a phone of two spaces is trimmed to nothing and
    // filtered out. That is also why label and value can be asserted as present further down.
    const facts = [
      [taxIdLabel(), taxId],
      [texts.supplier_phone, phone],
      [texts.supplier_email, email],
    ].filter(([, value]) => value?.trim());
    // The contact facts and notes form the side part; figures and expenses follow as parts of
    // their own. Notes made of spaces alone count as none.
    return [
      {
        side: true,
        body: (
          <>
            <Section>
              <PersonRow name={name ?? ''} {...portraitOfSupplier(name)} />
              {facts.map(([label, value]) => (
                <FactRow key={label} label={label!} value={value!} />
              ))}
            </Section>
            {!!notes?.trim() && (
              <Section title={texts.supplier_notes}>
                <NoteComponent note={notes} />
              </Section>
            )}
          </>
        ),
      },
      { body: this.renderFigures() },
      { body: this.renderExpenses() },
    ];
  }
}

export default withAppearance(SupplierSummaryView);
