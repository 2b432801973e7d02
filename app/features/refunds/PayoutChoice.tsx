import type { ReactNode } from 'react';
import { formatAmount } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { refund as refundTexts } from '@/foundation/texts/refund';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(refundTexts);

interface PayoutChoiceProps {
  refund: OrderRefund;
  currency: string | null;
  /** Without it the money cannot go out of the drawer now. */
  onPressCash?: () => void;
  /** Other ways to give it back. */
  children?: ReactNode;
  testID: string;
}

/** What a refund still owes, and the ways in which it can be paid. */
export function PayoutChoice({ refund, currency, onPressCash, children, testID }: PayoutChoiceProps) {
  const outstanding = refund.getOutstanding();
  const isOpen = outstanding > 0;
  return (
    <>
      <Section>
        <FactRow
          label={isOpen ? texts.refund_outstanding : texts.refund_done}
          value={formatAmount(currency, isOpen ? outstanding : refund.getRefunded())}
          strong
          testID={`${testID}-outstanding`}
        />
      </Section>
      {isOpen && (
        <Section title={texts.refund_method}>
          {onPressCash && (
            <OptionRowComponent
              icon="cash"
              title={texts.refund_in_cash}
              subtitle={texts.refund_in_cash_text}
              onPress={onPressCash}
              testID={`${testID}-cash`}
            />
          )}
          {children}
        </Section>
      )}
    </>
  );
}
