/*
 * Draws one item of a shopping list with its name, state, minimum and remaining stock. The four
 * pieces are built once and then arranged in one of two ways: as columns on a single line, or with
 * the state and minimum below the name. The state of the item picks one color, which both the pill
 * and the remaining amount use. Pressing anywhere on the row hands the item to onPress.
 */
import { Text, View } from 'react-native';
import { contrastingColor, lettersOn } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { InventoryStatsItem } from '@/models/inventory/InventoryStats';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { writeQuantity } from './stockQuantity';
import { stockStates } from './stockStates';

const texts = textsOf(inventoryRecords);

interface ShortItemRowProps {
  item: InventoryStatsItem;
  /** On sideways tablets: one line with columns, of which every other has a ground. */
  horizontal: boolean;
  /**
   * Has an effect only together with horizontal; the tall layout ignores it.
   */
  zebra: boolean;
  onPress: (item: InventoryStatsItem) => void;
}

/**
 * A function of the palette, so that the colors follow the appearance in use. The tall row only
 * overrides the height, from 60 to 76, and must therefore come after the plain row in the list of
 * styles.
 */
const styles = (colors: Palette) => ({
  row: { height: 60, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 24 },
  row_zebra: { backgroundColor: colors.secondaryContent },
  row_tall: { height: 76 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  minimum: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  below: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 4 },
  pill: { alignSelf: 'flex-start', paddingHorizontal: 8, paddingVertical: 3, borderRadius: 4 },
  pill_text: { fontFamily: FontFamily.medium, fontSize: 14, lineHeight: 18 },
  stock: { fontFamily: FontFamily.bold, fontSize: 24, textAlign: 'right' },
  left: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** An item that should be bought: how little there is, and how much there should be. */
class ShortItemRow extends BasePureComponent<ShortItemRowProps> {
  override render() {
    const { item, horizontal, zebra, onPress } = this.props;
    // The same color serves as a ground for the pill and as lettering for the stock, so each use
    // adapts it: the pill picks letters that contrast with it, the stock fits it to the ground it
    // stands on.
    const { text, color } = stockStates(this.colors)[item.getState()];
    const pill = (
      <View style={[this.styles.pill, { backgroundColor: color }]}>
        <Text style={[this.styles.pill_text, { color: contrastingColor(color) }]}>{text}</Text>
      </View>
    );
    // No minimum is not the same as a minimum of zero: null gives a dash, while 0 is written as a
    // quantity.
    const quantity = item.minStock === null ? '—' : writeQuantity(item.minStock);
    const least = (
      <Text style={this.styles.minimum} numberOfLines={1}>
        {fillText(texts.inventory_least, { quantity })}
      </Text>
    );
    // In columns the name gets the larger share of the width. It is cut to one line, since the
    // height of the row is fixed.
    const name = (
      <Text style={[this.styles.name, horizontal && this.theme.flex_2]} numberOfLines={1}>
        {item.name ?? 'N/A'}
      </Text>
    );
    // The book can fall below zero when more is sold than was entered, but nobody can have less
    // than nothing left: a stock of -3 is written as 0.
    const left = (
      <Text style={[this.styles.stock, { color: lettersOn(this.colors.secondaryContent, color) }]} numberOfLines={1}>
        {writeQuantity(Math.max(0, toAmount(item.currentStock)))}
        <Text style={this.styles.left}> {texts.inventory_left}</Text>
      </Text>
    );
    // A style of false is skipped by React Native, so a sideways row without zebra keeps the plain
    // look.
    const look = [this.styles.row, horizontal ? zebra && this.styles.row_zebra : this.styles.row_tall];
    return (
      <Touchable style={look} onPress={() => onPress(item)} testID={`inventory-management-item-${item.name}`}>
        {horizontal ? (
          <>
            {name}
            <View style={this.theme.flex_1}>{least}</View>
            <View style={this.theme.flex_1}>{pill}</View>
            <View style={this.theme.flex_1}>{left}</View>
          </>
        ) : (
          <>
            <View style={this.styles.texts}>
              {name}
              <View style={this.styles.below}>
                {pill}
                {least}
              </View>
            </View>
            {left}
          </>
        )}
      </Touchable>
    );
  }
}

export default withAppearance(ShortItemRow, styles);
