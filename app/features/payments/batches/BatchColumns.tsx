/*
 * Draws one line of the wide batch table: the titles, or the values of one batch. Both come from
 * COLUMNS, whose numbers serve as flex weights, so a title and the cells below it get the same
 * share of the width. Without a `batch` the key is looked up in `texts`; with one the column's
 * function turns it into a string. BatchHistoryListView uses it for its header,
 * BatchSimpleComponent for its wide rows.
 */
import { Text, View } from 'react-native';
import { formatDateDayHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { batch as batchTexts } from '@/foundation/texts/batches/batch';
import { batchRecords } from '@/foundation/texts/batches/batchRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { BatchTransaction } from '@/models/payments/BatchTransaction';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { countMoves } from './batchRules';

const texts = textsOf(batchTexts, batchRecords);

/** What a wide line says of a batch, from left to right; amounts end below each other. */
const COLUMNS: [
  title: keyof typeof texts & `batch_${string}`,
  width: number,
  value: (batch: BatchTransaction) => string,
][] = [
  [
    'batch_column_number',
    2,
    ({ sequenceNumber, id, processorTerminal }) =>
      [`#${sequenceNumber ?? id}`, processorTerminal?.name].filter(Boolean).join(' · '),
  ],
  ['batch_column_opened', 2, ({ openedAt }) => formatDateDayHour(inShop(openedAt))],
  ['batch_column_closed', 2, ({ closedAt }) => formatDateDayHour(inShop(closedAt)) || '—'],
  ['batch_column_payments', 1, batch => String(countMoves(batch))],
  ['batch_chart_voids', 1, ({ currency, voidAmount }) => formatAmount(currency, toAmount(voidAmount))],
  ['batch_chart_refunds', 1, ({ currency, refundAmount }) => formatAmount(currency, toAmount(refundAmount))],
  ['batch_chart_sales', 1, ({ currency, grossSalesAmount }) => formatAmount(currency, toAmount(grossSalesAmount))],
];
/**
 * Index into COLUMNS, counted from zero: 0 to 2 are number, opening and closing, 3 is the count of
 * payments. From here on text is aligned right, so a column put in before the count has to move
 * this too.
 */
const FIRST_AMOUNT = 3;

/**
 * `titles` pads 24 at the sides by itself, while `row` has no padding because the touchable around
 * it in BatchSimpleComponent pads 24. The two have to stay equal for titles and values to line up.
 */
const styles = (colors: Palette) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  row: { flex: 1 },
  titles: { height: 40, paddingHorizontal: 24, borderBottomWidth: 1, borderBottomColor: colors.borderContent },
  title: { fontFamily: FontFamily.medium, fontSize: 14, color: colors.secondaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
  number: { textAlign: 'right' },
  amount: { fontFamily: FontFamily.bold, fontSize: 18 },
});

/** One line of a table of batches; without a batch its titles. */
class BatchColumns extends BasePureComponent<{ batch?: BatchTransaction }> {
  /**
   * The sales column is known only by its place, index 6 of 7, and gets the larger `amount` font
   * when there is a batch. A column added behind it would take that over.
   */
  override render() {
    const { batch } = this.props;
    return (
      <View style={[this.styles.line, batch ? this.styles.row : this.styles.titles]}>
        {COLUMNS.map(([title, flex, value], at) => (
          <Text
            key={title}
            style={[
              { flex },
              batch ? this.styles.text : this.styles.title,
              at >= FIRST_AMOUNT && this.styles.number,
              !!batch && at === COLUMNS.length - 1 && this.styles.amount,
            ]}
            numberOfLines={1}
          >
            {batch ? value(batch) : texts[title]}
          </Text>
        ))}
      </View>
    );
  }
}

export default withAppearance(BatchColumns, styles);
