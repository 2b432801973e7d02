import type { StyleProp, ViewStyle } from 'react-native';
import type { DisplayAttributes } from '@/foundation/captions/displayAttributes';
import {
  getExpensePaymentStatusAttributes,
  getInvoiceStatusAttributes,
  getQuotationStatusAttributes,
} from '@/foundation/captions/documentAttributes';
import { texts } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { HorizontalStrip } from './HorizontalStrip';
import styles from './StatusHorizontalScrollComponent.styles';
import StatusScrollableComponent from './StatusScrollableComponent';

/** Null stands for all of them. */
type Status = string | null;

const looks: Record<string, (status: Status) => DisplayAttributes> = {
  invoice: getInvoiceStatusAttributes,
  quotation: getQuotationStatusAttributes,
  expense: getExpensePaymentStatusAttributes,
};

interface StatusHorizontalScrollProps {
  statusMode: 'invoice' | 'quotation' | 'expense';
  statuses: readonly Status[];
  selectedStatus?: Status;
  onPress: (status: Status) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The bar that filters a list by the status of its documents. */
class StatusHorizontalScrollComponent extends BasePureComponent<StatusHorizontalScrollProps> {
  renderChip(status: Status) {
    const { statusMode, selectedStatus = null, onPress, testID } = this.props;
    const look = status === null ? null : looks[statusMode](status);
    return (
      <StatusScrollableComponent
        key={status}
        text={look?.text ?? texts.word_all}
        color={look?.color}
        selected={status === selectedStatus}
        onPress={() => onPress(status)}
        testID={testID && `${testID}-${status ?? 'all'}`}
      />
    );
  }

  override render() {
    const { statuses, selectedStatus = null, style } = this.props;
    return (
      <HorizontalStrip
        selected={statuses.indexOf(selectedStatus)}
        style={[this.styles.container, style]}
        contentStyle={this.styles.content}
      >
        {statuses.map(status => this.renderChip(status))}
      </HorizontalStrip>
    );
  }
}

export default withAppearance(StatusHorizontalScrollComponent, styles);
