/*
 * Fits the shared sequence settings to expenses by supplying the title and the calls that read and
 * write their numbering. Both calls return the API's promise as it is, so a failure reaches the
 * caller.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { ExpensesApi } from '@/api/expenses';
import { SequenceSettings } from '@/features/documents/SequenceSettings';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { sequence } from '@/foundation/texts/sequence';
import type { ExpenseSequence } from '@/models/orders/OrderSequence';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(sequence);
/**
 * A function, so that the client is looked up when a call is made and not while the module loads.
 */
const api = () => ConnectionManager.getInstance(ExpensesApi);

/** How expenses are numbered. */
class ExpenseSequenceSettingsView extends SequenceSettings {
  about() {
    return {
      name: 'ExpenseSequenceSettingsView',
      title: texts.sequence_expenses,
      testID: 'expense-sequence-settings',
    };
  }
  read({ userId, businessId }: Owner) {
    return api().retrieveExpenseSequenceConfig(userId, businessId);
  }
  write({ userId, businessId }: Owner, changes: Partial<ExpenseSequence>) {
    return api().updateExpenseSequenceConfig(userId, businessId, changes);
  }
}

export default withAppearance(ExpenseSequenceSettingsView);
