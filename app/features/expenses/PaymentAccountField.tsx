/*
 * Offers the accounts from which a bank transfer can be paid. The list is requested once, on
 * mounting, and filtered at each render by the props, so another currency or payment type needs no
 * new request. The chosen id belongs to the parent, which receives it through onChange.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { FinanceApi } from '@/api/finance';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { expense } from '@/foundation/texts/expense';
import { textsOf } from '@/foundation/texts/Localization';
import { ExpensePaymentType } from '@/models/documents/values';
import type { FinancialAccount } from '@/models/finance/FinancialAccount';
import type { Currency } from '@/models/places/Currency';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ChoiceField from '@/ui/controls/ChoiceField';

const texts = textsOf(expense);

interface PaymentAccountFieldProps {
  paymentType: ExpensePaymentType | null;
  currency: Currency | null;
  value: number | null;
  onChange: (accountId: number | null) => void;
  testID: string;
}

/** The account that a transfer leaves, for businesses that keep theirs here and people who may see them. */
class PaymentAccountField extends ManagedComponent<PaymentAccountFieldProps, { accounts: FinancialAccount[] }> {
  override state = { accounts: [] as FinancialAccount[] };

  override async componentDidMount() {
    // Taken before the request and asked after it, so that an outdated answer doesn't reach the
    // state.
    const isCurrent = this.turn('accounts');
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    try {
      const accounts = await ConnectionManager.getInstance(FinanceApi).listFinancialAccounts(userId, businessId);
      if (isCurrent()) this.setState({ accounts });
    } catch (failure) {
      // The list stays empty after a failure, so no field appears and the payment can still be
      // entered without an account.
      error('PaymentAccountField/accounts', failure);
    }
  }

  override render() {
    const { paymentType, currency, value, onChange, testID } = this.props;
    // With dop as the currency, an active dop account stays, while an active usd one and an
    // inactive dop one drop out. If none is left, the field disappears.
    const accounts = this.state.accounts.filter(one => one.status === 'active' && one.currency === currency);
    if (paymentType !== ExpensePaymentType.BANK_TRANSFER || !accounts.length) return null;
    return (
      <ChoiceField
        value={value}
        onChange={onChange}
        options={[
          { value: null, title: texts.expense_account_none },
          ...accounts.map(({ id, name }) => ({ value: id, title: name ?? '' })),
        ]}
        placeholder={texts.expense_account}
        testID={testID}
      />
    );
  }
}

export default withAppearance(PaymentAccountField);
