/*
 * Shows the change for a cash tender, with the received and due amounts beneath, and leaves both
 * decisions, taking the cash or going back, to its callbacks.
 */
import { formatAmount } from '@/foundation/format/money';
import { getThemeColors } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { tender } from '@/foundation/texts/tender';
import type { TenderEntry } from '../charge/tenders';
import NoticeComponent from '../NoticeComponent';

const texts = textsOf(tender);

interface CashChangeProps {
  tender: TenderEntry;
  /**
   * Expected to be below the tender's value, as the figure is value minus pending and is not
   * clamped. The sheet shows this only after checking that difference.
   */
  pending: number;
  onContinue: () => void;
  onBack: () => void;
  testIDPrefix: string;
}

/** What the customer gets back, before the cash is recorded. */
export const CashChange = ({ tender, pending, onContinue, onBack, testIDPrefix }: CashChangeProps) => {
  // A tender of 50 against 42 pending gives a figure of 8, with 50 received and 42 due.
  const { value, currency } = tender;
  const given = `${texts.tender_received} ${formatAmount(currency, value)}`;
  return (
    <NoticeComponent
      icon="cash-refund"
      color={getThemeColors().positive}
      title={texts.tender_change}
      figure={formatAmount(currency, value - pending)}
      detail={`${given} · ${texts.tender_due} ${formatAmount(currency, pending)}`}
      actions={[
        { title: texts.tender_take, onPress: onContinue, testID: `${testIDPrefix}-change-continue` },
        { title: texts.word_back, onPress: onBack, testID: `${testIDPrefix}-change-back` },
      ]}
      testID={`${testIDPrefix}-change`}
    />
  );
};
