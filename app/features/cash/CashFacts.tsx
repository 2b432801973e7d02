/*
 * Lays out the rows that lead to the cash expected in the drawer: the opening amount, the cash
 * taken, any refunds and expenses, and the total. Nothing is added up here; the figures are shown
 * as they stand in the count, so the counting page passes its draft through addUp first, while the
 * summary page hands over the saved count as it is.
 */
import { formatAmount } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { printer } from '@/foundation/texts/printers/printer';
import { toAmount } from '@/models/amounts';
import type { CashReconciliation } from '@/models/payments/CashReconciliation';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';

const texts = textsOf(printer);

interface Props {
  count: CashReconciliation;
  title: string;
  /** What was taken is still being added up. */
  loading?: boolean;
}

/** How the amount that should be in the drawer comes about. */
export function CashFacts({ count, title, loading }: Props) {
  const money = (amount: number | null) => formatAmount(count.currency, toAmount(amount));
  // Negated because this money has left the drawer: refunds of 20 show as -20. Its rows are left
  // out for null and zero, so no negative zero appears.
  const out = (amount: number | null) => formatAmount(count.currency, -toAmount(amount));
  return (
    <Section title={title}>
      <FactRow label={texts.printer_cash_initial} value={money(count.cashierInitialAmount)} />
      <FactRow
        label={texts.printer_cash_sales}
        value={loading ? '…' : money(count.cashierCashTotal)}
        testID="cash-sales"
      />
      {!!count.cashierRefunds && <FactRow label={texts.printer_cash_refunds} value={out(count.cashierRefunds)} />}
      {!!count.cashierExpenses && <FactRow label={texts.printer_cash_expenses} value={out(count.cashierExpenses)} />}
      <FactRow
        label={texts.printer_cash_expected}
        value={loading ? '…' : money(count.cashierExpectedTotal)}
        strong
        testID="cash-expected"
      />
    </Section>
  );
}
