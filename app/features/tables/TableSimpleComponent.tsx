/*
 * Draws one table as a card in a list, with its label on a coloured mark, a line about its state,
 * and counts for the party that sits there. Wording and colour come from the shared helpers in
 * `tableStates`, while this row decides which facts fit a free table and which a taken one. It
 * reports its base height to the list and stretches the card when the row is given more.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { table as tableTexts } from '@/foundation/texts/table';
import type { RestaurantTable } from '@/models/tables/RestaurantTable';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import { describeState, describeTable, getTableLabel, getTableStatusFill, nameTable } from './tableStates';

const texts = textsOf(tableTexts);

interface TableProps {
  table: RestaurantTable;
  /** Where tables of several rooms stand together, it names theirs. */
  title?: string;
  /**
   * Left out, the card is still drawn but can't be pressed.
   */
  onPress?: (table: RestaurantTable) => void;
  style?: StyleProp<ViewStyle>;
  /**
   * A prefix: the table's label is appended, so that rows of one list can be told apart.
   */
  testID?: string;
}

/**
 * Height of the whole row, including the space around the card.
 */
const HEIGHT = 100;
/**
 * Height of the card in a row of the base height. The 20 left over is split by `justifyContent:
 * 'center'` into 10 above and 10 below, which makes the gap between cards.
 */
const CARD = 80;

const styles = (colors: Palette) => ({
  container: { justifyContent: 'center' },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  mark: {
    minWidth: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: 22,
  },
  label: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.textOnDark },
  about: { flex: 1, gap: 4 },
  title: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  badges: { flexDirection: 'row', gap: 12 },
  badge: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  count: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
});

/** One table in a list: its number in the colour of its state, and what its guests have. */
class TableSimpleComponent extends RowComponent<TableProps> {
  /**
   * The base height, from which `render` also works out how far the row has been stretched; the
   * two must use the same number.
   */
  getSize() {
    return HEIGHT;
  }

  private renderBadge(icon: string, count: number | null | undefined) {
    // Null and undefined hide the badge, but 0 is drawn, so a party that hasn't ordered yet shows
    // a zero.
    if (count == null) return null;
    return (
      <View style={this.styles.badge}>
        <Icon name={icon} size={20} color={this.colors.iconSecondary} />
        <Text style={this.styles.count}>{count}</Text>
      </View>
    );
  }

  override render() {
    const { table, title, onPress, style, testID } = this.props;
    const { currentSession: party, seats } = table;
    // The second part is the party's label, or the number of seats if nobody sits there. A party
    // without a label gets neither, and a seat count of 0 is dropped too, because falsy parts are
    // filtered out before joining.
    const about = [
      describeState(table),
      party?.customerLabel || (!party && seats && fillText(texts.table_seats, { count: seats })),
    ];
    // May differ from `HEIGHT`. The card takes up the whole difference and the gap stays at 20: a
    // row of 100 holds a card of 80, a row of 130 one of 110.
    const height = heightOfRow(this);
    return (
      <View style={[this.styles.container, { height }, style]}>
        <Touchable
          style={[this.styles.card, { height: height - HEIGHT + CARD }]}
          accessibilityLabel={[title, describeTable(table)].filter(Boolean).join(', ')}
          disabled={!onPress}
          onPress={() => onPress?.(table)}
          testID={testID && `${testID}-${getTableLabel(table)}`}
        >
          <View style={[this.styles.mark, { backgroundColor: getTableStatusFill(table, this.colors) }]}>
            <Text style={this.styles.label}>{getTableLabel(table)}</Text>
          </View>
          <View style={this.styles.about}>
            <Text style={this.styles.title} numberOfLines={1}>
              {title ?? nameTable(table)}
            </Text>
            <Text style={this.styles.text} numberOfLines={1}>
              {about.filter(Boolean).join(' · ')}
            </Text>
          </View>
          {party && (
            <View style={this.styles.badges}>
              {this.renderBadge('receipt-text-outline', party.ordersCount)}
              {this.renderBadge('account-group', party.customersCount)}
            </View>
          )}
        </Touchable>
      </View>
    );
  }
}

export default withAppearance(TableSimpleComponent, styles);
