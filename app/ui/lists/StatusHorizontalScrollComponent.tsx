/*
 * Turns a list of statuses into filter chips: the mode picks the function that gives a status its
 * display attributes, and ChoiceChips draws the result. It holds no selection of its own. A press
 * goes straight to the caller, who has to pass the new status back for the bar to show it.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import type { DisplayAttributes } from '@/foundation/captions/displayAttributes';
import {
  getExpensePaymentStatusAttributes,
  getInvoiceStatusAttributes,
  getQuotationStatusAttributes,
} from '@/foundation/captions/documentAttributes';
import { getEventReservationStatusAttributes } from '@/foundation/captions/reservationAttributes';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { ChoiceChips } from './ChoiceChips';

/** Null stands for all of them. */
type Status = string | null;

/**
 * The keys are the modes that a caller may name, as statusMode takes its type from here; satisfies
 * checks the functions without widening those keys.
 */
const looks = {
  invoice: getInvoiceStatusAttributes,
  quotation: getQuotationStatusAttributes,
  expense: getExpensePaymentStatusAttributes,
  reservation: getEventReservationStatusAttributes,
} satisfies Record<string, (status: Status) => DisplayAttributes>;

interface StatusHorizontalScrollProps {
  statusMode: keyof typeof looks;
  statuses: readonly Status[];
  selectedStatus?: Status;
  onPress: (status: Status) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The bar that filters a list by the status of its documents. */
class StatusHorizontalScrollComponent extends BasePureComponent<StatusHorizontalScrollProps> {
  override render() {
    const { statusMode, statuses, selectedStatus = null, onPress, style, testID } = this.props;
    // Null never reaches the functions in looks, as it gets its text here.
    const choices = statuses.map(value =>
      value === null ? { value, text: texts.word_all } : { value, ...looks[statusMode](value) },
    );
    return <ChoiceChips choices={choices} value={selectedStatus} onChange={onPress} style={style} testID={testID} />;
  }
}

export default withAppearance(StatusHorizontalScrollComponent);
