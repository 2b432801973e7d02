/*
 * Lists the accounts of the business with their balances, grouped into business, personal and
 * closed. One request brings them, shown puts them in order, and day names the group each belongs
 * to. Pressing a row opens that account's page, while adding opens an empty form.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { FinanceApi } from '@/api/finance';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { financial } from '@/foundation/texts/financial';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { type FinancialAccount, FinancialAccountUse } from '@/models/finance/FinancialAccount';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountRow from '@/ui/lists/AmountRow';
import { describeType } from './describeAccount';

const texts = textsOf(financial, launcher);

/** Where the money is, and how much. */
class FinancialAccountManagerView extends RecordList<FinancialAccount> {
  about() {
    return {
      name: 'FinancialAccountManagerView',
      title: texts.launcher_accounts,
      testID: 'financial-account-manager',
      empty: texts.financial_accounts_empty,
      emptyText: texts.financial_accounts_empty_text,
      icon: 'bank-outline',
      add: texts.financial_account_add,
      event: 'FINANCIAL_CHANGED',
      lineFrom: 80,
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(FinanceApi).listFinancialAccounts(userId, businessId);
  }

  protected override shown(accounts: FinancialAccount[]) {
    // Business accounts get 0, personal ones 1 and closed ones 2, whatever a closed one was used
    // for. Closed, personal, business thus becomes business, personal, closed. Accounts of the
    // same group keep the order they came in, and the given array isn't changed.
    const place = (account: FinancialAccount) =>
      account.isClosed() ? 2 : Number(account.use === FinancialAccountUse.PERSONAL);
    return accounts.toSorted((one, other) => place(one) - place(other));
  }

  protected override day(account: FinancialAccount) {
    // Must be tested first, as in shown. Otherwise a closed personal account would be sorted last
    // but carry the personal caption.
    if (account.isClosed()) return texts.financial_account_closed;
    const isPersonal = account.use === FinancialAccountUse.PERSONAL;
    return isPersonal ? texts.financial_account_personal : texts.financial_account_business;
  }

  row(account: FinancialAccount) {
    // The currency code is put before the type only if it differs from the session's, so that
    // foreign balances stand out.
    const { id, name, type, currency, balance } = account;
    const { text, icon } = describeType(type);
    return new AmountRow({
      ...{ id, icon, name: name ?? '', amount: formatAmount(currency, balance) },
      text: currency === session().getCurrency() ? text : `${currency?.toUpperCase()} · ${text}`,
      onPress: () => this.press(account),
      testID: 'financial-account-manager-account',
    });
  }

  open(account: FinancialAccount | null) {
    const { navigation } = this.props;
    // Null means that a new one is wanted; the form treats missing account data as a new account.
    if (!account) navigate(navigation, Screens.FINANCIAL_ACCOUNT_DETAIL, {});
    else navigate(navigation, Screens.FINANCIAL_ACCOUNT_SUMMARY, { accountSerialized: account.getSerialized() });
  }
}

export default withAppearance(FinancialAccountManagerView);
