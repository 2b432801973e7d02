/*
 * Draws one stock document as a tappable line: an icon for its type, a title with its reference, a
 * detail line with the time and the items, and an amount when the line is shown for a particular
 * item. The title and icon come from the document's type, while the detail line is built by
 * `describeItems`. `renderAmount` works from the optional `itemId`, so the same row serves lists
 * with and without one. The row keeps no state of its own, and a press hands the whole document
 * back through `onPress`.
 */
import { Text, View } from 'react-native';
import { getInventoryTypeAttributes } from '@/foundation/captions/inventoryAttributes';
import { formatDateHour } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Inventory } from '@/models/inventory/Inventory';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import { writeStock } from './stockQuantity';

const texts = textsOf(inventoryRecords);

interface InventoryRowProps {
  inventory: Inventory;
  /** Shows how much more or less there is of this item because of the document. */
  itemId?: number;
  onPress: (inventory: Inventory) => void;
  testID: string;
}

/**
 * Shared by the style and `getSize`, so the height drawn and the height reported cannot drift
 * apart.
 */
const HEIGHT = 76;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  mark: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 20,
  },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  detail: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
});

/** "Oat Milk, Flour and 3 more". */
function describeItems(inventory: Inventory) {
  // Lines without an item or a name fall away through the empty array, and the Set keeps an item
  // that appears on several lines from being named twice.
  const names = [...new Set(inventory.getMovementsForDisplay().flatMap(({ item }) => item?.name ?? []))];
  // Four names or more are cut to two, so the count starts at 2: five names give two names "and 3
  // more". Three names or fewer are listed in full.
  const more = names.length > 3 ? ` ${fillText(texts.inventory_more, { count: names.length - 2 })}` : '';
  return names.slice(0, more ? 2 : 3).join(', ') + more;
}

/** A document of the stock, with what it was about. */
class InventoryRow extends RowComponent<InventoryRowProps> {
  getSize() {
    return HEIGHT;
  }

  renderAmount() {
    const { inventory, itemId } = this.props;
    // A missing id and an id of 0 both leave the amount out.
    if (!itemId) return null;
    const line = inventory.inventoryMovements?.find(one => one.itemId === itemId);
    const counted = line?.balanceQuantity;
    const net = inventory.getNetQuantity(itemId);
    // A counted balance takes precedence over the net change and is written with "=". The loose
    // null check lets a count of 0 through, and `line!` holds because `counted` can only come from
    // a line that was found.
    const text = counted != null ? `= ${writeStock(counted, line!.item)}` : writeStock(net, line?.item ?? null);
    return <Text style={this.styles.amount}>{net > 0 ? `+${text}` : text}</Text>;
  }

  override render() {
    const { inventory, onPress, testID } = this.props;
    const { text, icon } = getInventoryTypeAttributes(inventory.type);
    // Filtering drops an empty item list, so no separator is left hanging after the date.
    const about = [formatDateHour(inventory.createdAt), describeItems(inventory)].filter(Boolean).join(' · ');
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(inventory)} testID={testID}>
        <View style={this.styles.mark}>
          <Icon name={icon} size={22} color={this.colors.iconSecondary} />
        </View>
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {inventory.reference ? `${text} ${inventory.reference}` : text}
          </Text>
          <Text style={this.styles.detail} numberOfLines={1}>
            {about}
          </Text>
        </View>
        {this.renderAmount()}
        <Icon name="chevron-right" color={this.colors.iconMuted} />
      </Touchable>
    );
  }
}

export default withAppearance(InventoryRow, styles);
