/*
 * Draws one batch as a touchable list row in one of two shapes. A wide row leaves its content to
 * BatchColumns; a narrow one puts name and terminal above the period, and beside them the net
 * amount above the number of payments. Both hand the whole batch to `onPress`, and `getSize` gives
 * the height that belongs to the shape.
 */
import { Text, View } from 'react-native';
import { formatDateDayHour, getPrettyTimeSpan } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { batchRecords } from '@/foundation/texts/batches/batchRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { BatchTransaction } from '@/models/payments/BatchTransaction';
import { isTabletHorizontal } from '@/shell/session/screen';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import BatchColumns from './BatchColumns';
import { countMoves } from './batchRules';

const texts = textsOf(batchRecords);

interface BatchRowProps {
  batch: BatchTransaction;
  onPress: (batch: BatchTransaction) => void;
  testID: string;
}

/**
 * Used by the styles as well as by `getSize`, so that a row is as high as it says. A height
 * changed in the styles alone would part the two.
 */
export const HORIZONTAL_HEIGHT = 54;
export const VERTICAL_HEIGHT = 84;

const styles = (colors: Palette) => ({
  container: {
    height: VERTICAL_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 24,
  },
  wide: { height: HORIZONTAL_HEIGHT },
  texts: { flex: 1, gap: 4 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  quiet: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  end: { alignItems: 'flex-end', gap: 4 },
  amount: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/** A batch in a list: whose, from when to when, and how much. */
class BatchSimpleComponent extends RowComponent<BatchRowProps> {
  /**
   * Depends on the screen only, not on the batch, so at a given moment all rows are equally high:
   * 54 when wide, 84 otherwise.
   */
  getSize() {
    return isTabletHorizontal() ? HORIZONTAL_HEIGHT : VERTICAL_HEIGHT;
  }

  override render() {
    const { batch, onPress, testID } = this.props;
    const { sequenceNumber, id, processorTerminal, terminalId, openedAt, closedAt } = batch;
    // The same fallback as in BatchColumns, so a batch without a sequence number is called by its
    // id in both shapes.
    const name = fillText(texts.batch_number, { number: String(sequenceNumber ?? id) });
    // Without a terminal name the general word and the id are shown, and without an id the word
    // alone.
    const terminal = processorTerminal?.name ?? `${texts.batch_terminal} ${terminalId ?? ''}`;
    // An open batch has no end yet, so only its opening is shown. Times are moved to the shop's
    // clock before they are formatted.
    const period = closedAt
      ? getPrettyTimeSpan(inShop(openedAt), inShop(closedAt))
      : formatDateDayHour(inShop(openedAt));
    const count = fillText(texts.batch_payments, { count: countMoves(batch) });
    // Net amount, while the wide columns list voids, refunds and gross sales separately.
    const amount = formatAmount(batch.currency, toAmount(batch.netAmount));
    if (this.wide)
      return (
        <Touchable style={[this.styles.container, this.styles.wide]} onPress={() => onPress(batch)} testID={testID}>
          <BatchColumns batch={batch} />
        </Touchable>
      );
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(batch)} testID={testID}>
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>{`${name} · ${terminal}`}</Text>
          <Text style={this.styles.quiet} numberOfLines={1}>
            {period}
          </Text>
        </View>
        <View style={this.styles.end}>
          <Text style={this.styles.amount}>{amount}</Text>
          <Text style={this.styles.quiet}>{count}</Text>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(BatchSimpleComponent, styles);
