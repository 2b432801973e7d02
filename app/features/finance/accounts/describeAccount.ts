/*
 * Holds the names and icons of account types and the sign put before amounts. Zero and a missing
 * amount get a plus like income, while a negative one gets no prefix and goes to formatAmount as
 * it is.
 */
import { formatAmount } from '@/foundation/format/money';
import { financial } from '@/foundation/texts/financial';
import { textsOf } from '@/foundation/texts/Localization';
import { FinancialAccountType } from '@/models/finance/FinancialAccount';

const texts = textsOf(financial);

/** In the order in which they are offered. */
export const accountTypes = () => [
  { value: FinancialAccountType.CHECKING, text: texts.financial_account_checking, icon: 'bank-outline' },
  { value: FinancialAccountType.SAVINGS, text: texts.financial_account_savings, icon: 'piggy-bank-outline' },
  { value: FinancialAccountType.CREDIT_CARD, text: texts.financial_account_credit_card, icon: 'credit-card-outline' },
  { value: FinancialAccountType.OTHER, text: texts.financial_account_other, icon: 'safe-square-outline' },
];

/**
 * Null or an unlisted type falls back to the fourth entry, OTHER. The index depends on the order
 * above, so keep that entry at position 3 when adding types.
 */
export const describeType = (type: FinancialAccountType | null) =>
  accountTypes().find(({ value }) => value === type) ?? accountTypes()[3];

/** What comes in has a plus. */
export const signedAmount = (currency: string | null, amount: number | null) =>
  `${(amount ?? 0) < 0 ? '' : '+'}${formatAmount(currency, amount)}`;
