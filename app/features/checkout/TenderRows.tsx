/*
 * Lists the tenders of a payment in one bordered box, each with its icon, name and amount.
 * `blocked` decides what a row allows: with it the row shows a tick and cannot be pressed, without
 * it a press reports the tender and a cross offers to remove it. Nothing is kept here, so the
 * parent has to pass a changed list after either callback.
 */
import { Text, View } from 'react-native';
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import type { TenderEntry } from './charge/tenders';

const texts = textsOf(sale);

interface TenderRowsProps {
  tenders: TenderEntry[];
  /**
   * Not called for a blocked tender, whose touchable is disabled.
   */
  onPress: (tender: TenderEntry) => void;
  onRemove: (tender: TenderEntry) => void;
}

/**
 * `end` has the same size for the tick and the cross, so the amounts stay aligned between blocked
 * and open rows. `content` repeats the minimum height of the row to make its full height
 * pressable.
 */
const styles = (colors: Palette) => ({
  container: { borderWidth: 1, borderColor: colors.borderContent, borderRadius: 12, marginBottom: 12 },
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', paddingLeft: 16 },
  divided: { borderTopWidth: 1, borderTopColor: colors.borderContent },
  content: { flex: 1, minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12 },
  name_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  amount_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  end: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
});

/** What has been handed over: ticked once the server has it, until then it can be changed and taken back. */
class TenderRows extends BaseComponent<TenderRowsProps> {
  /**
   * `place` is the index from `map`: from the second row on a line is drawn above, so none doubles
   * the border of the box. The cross stands beside the touchable of the row, not inside it, so
   * removing does not also count as a press on the tender.
   */
  private renderRow = (tender: TenderEntry, place: number) => {
    const { onPress, onRemove } = this.props;
    const { id, type, currency, value, blocked, customTypeName, cardExternalTerminal } = tender;
    const { text, icon } = getTransactionTenderAttributes(type, tender.ebtAccountType, cardExternalTerminal);
    // A custom type name goes before the standard text; an empty one falls back to it.
    const name = customTypeName || text;
    // Formatted once, for the visible text and the accessibility label.
    const amount = formatAmount(currency, value);
    return (
      <View key={id} style={[this.styles.row, place > 0 && this.styles.divided]}>
        <Touchable
          style={this.styles.content}
          disabled={blocked}
          onPress={() => onPress(tender)}
          accessibilityLabel={`${name} ${amount}`}
          testID="service-payment-action-tender"
        >
          <Icon name={icon} color={this.colors.iconSecondary} />
          <Text style={this.styles.name_text} numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.amount_text}>{amount}</Text>
        </Touchable>
        {blocked ? (
          <View style={this.styles.end}>
            <Icon name="check" size={20} color={this.colors.positive} />
          </View>
        ) : (
          <Touchable
            style={this.styles.end}
            onPress={() => onRemove(tender)}
            accessibilityLabel={fillText(texts.sale_remove_line, { name })}
            testID="service-payment-action-tender-remove"
          >
            <Icon name="close" size={20} color={this.colors.iconMuted} />
          </Touchable>
        )}
      </View>
    );
  };

  override render() {
    const { tenders } = this.props;
    // An empty list gives null, otherwise the border and margin of an empty box would remain.
    return tenders.length ? <View style={this.styles.container}>{tenders.map(this.renderRow)}</View> : null;
  }
}

export default withAppearance(TenderRows, styles);
