/*
 * Offers the expenses that one bank line may have paid, for somebody to choose from. The
 * candidates are fetched for the transaction in the props, and the choice goes back to whoever
 * presented the sheet, so nothing is reconciled here.
 */
import { BankingApi } from '@/api/banking';
import { ConnectionManager } from '@/api/ConnectionManager';
import { formatDateYear } from '@/foundation/format/dates';
import { readDay } from '@/foundation/format/readDate';
import type { Owner } from '@/foundation/session';
import { dizizov } from '@/foundation/texts/dizizov';
import { textsOf } from '@/foundation/texts/Localization';
import type { DizizovExpenseCandidate } from '@/models/finance/bankRecords';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountRow from '@/ui/lists/AmountRow';
import { formatDizizovMoney } from './describeBank';

const texts = textsOf(dizizov);

/**
 * The id repeats expenseId, which gives the candidate the field that the picker's records carry.
 */
type Candidate = DizizovExpenseCandidate & { id: number };

/** Bills that a line of the bank may have paid, the likeliest first. */
class ExpenseCandidateSheet extends PickerSheet<Candidate, PickerProps & { transactionId: number }> {
  about() {
    return {
      name: 'ExpenseCandidateSheet',
      title: texts.dizizov_expense_candidates_title,
      empty: texts.dizizov_expense_candidates_empty,
      icon: 'receipt-text-outline',
      event: 'EXPENSE_CHANGED',
      testID: 'dizizov-expense-candidates',
    } as const;
  }

  async fetch({ businessId }: Owner) {
    const api = ConnectionManager.getInstance(BankingApi);
    const found = await api.getDizizovExpenseCandidates(businessId, this.props.transactionId);
    // Expense 12 gets the id 12 as well. The order of the server is left as it is.
    return found.map(candidate => ({ ...candidate, id: candidate.expenseId }));
  }

  /**
   * Missing parts become empty text, so that "null" does not get among the words.
   */
  words({ supplierName, reference }: Candidate) {
    return `${supplierName ?? ''} ${reference ?? ''}`;
  }

  row(candidate: Candidate, { onPress }: { onPress: () => void }) {
    const { expenseId, supplierName, reference, invoiceDate, pendingAmount, currency } = candidate;
    // Without a supplier the name is built from the expense number. A missing reference or date is
    // filtered out, so no lone dot remains, and the amount is what is still pending.
    return new AmountRow({
      id: expenseId,
      name: supplierName ?? texts.dizizov_reconciliation_expense.replace(':id', String(expenseId)),
      text: [reference, invoiceDate && formatDateYear(readDay(invoiceDate))].filter(Boolean).join(' · '),
      amount: formatDizizovMoney(pendingAmount, currency),
      onPress,
      testID: `dizizov-expense-candidate-${expenseId}`,
    });
  }
}

export default withAppearance(ExpenseCandidateSheet);
