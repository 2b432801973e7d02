/*
 * Draws one movement line with its item, its place and its amount, for read-only summaries as well
 * as for lists that can be edited. Which of the two it is depends on the callbacks: `onPress`
 * makes the content touchable, and `onRemove` adds a bin button. `render` builds this frame around
 * `renderContent`, which is the same in both cases. The amount depends on the line and on the type
 * of the whole document, which is why `inventoryType` is passed in.
 */
import { Text, View } from 'react-native';
import { getInventoryMovementAttributes } from '@/foundation/captions/inventoryAttributes';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { type InventoryType, isOpeningBalanceInventoryType } from '@/models/inventory/Inventory';
import { type InventoryMovement, InventoryMovementType } from '@/models/inventory/InventoryMovement';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { goodColor, warningColor } from '@/ui/base/theme';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import { writeQuantity, writeStock } from './stockQuantity';

interface MovementRowProps {
  movement: InventoryMovement;
  inventoryType: InventoryType | null;
  /** Where a transfer goes. */
  into?: InventoryMovement | null;
  onPress?: (movement: InventoryMovement) => void;
  /**
   * Also decides the right padding: 14 with the button, 24 without.
   */
  onRemove?: (movement: InventoryMovement) => void;
  testID: string;
}

const styles = (colors: Palette) => ({
  container: { minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 24, paddingRight: 24 },
  container_removable: { paddingRight: 14 },
  press: { flex: 1, minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  place: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText, textAlign: 'right' },
});

/** "Cellar · Left Shelf · Lot 7". */
function describePlace({ warehouse, inventoryBin, inventoryLot }: InventoryMovement) {
  // Missing parts are skipped along with their separators, so a line without a shelf reads "Cellar
  // · Lot 7". With no part at all a dash keeps the text from being empty.
  return [warehouse?.name, inventoryBin?.name, inventoryLot?.lotNumber].filter(Boolean).join(' · ') || '—';
}

/** One item of a document, with how much of it went where. */
class MovementRow extends BaseComponent<MovementRowProps> {
  private get amount() {
    const { movement, inventoryType } = this.props;
    const { originalQuantity, originalUnit, item } = movement;
    // The quantity as it was entered, in its own unit, goes before the stock quantity. The check
    // against null lets an entered 0 count, but without a unit the stock quantity is used.
    if (originalQuantity !== null && originalUnit) return writeQuantity(originalQuantity, originalUnit);
    // In an opening balance the line states how much there is, so the balance is shown and not the
    // movement.
    const isCount = isOpeningBalanceInventoryType(inventoryType);
    // `Number` turns a null quantity into 0, so such a line is written as zero.
    return writeStock(Number(isCount ? movement.balanceQuantity : movement.quantity), item);
  }

  renderContent() {
    const { movement, into } = this.props;
    const { text, icon } = getInventoryMovementAttributes(movement.type);
    // Holds a function and not a color; it is called with the current palette when the icon is
    // drawn. Everything but OUT gets the good color.
    const inkOf = movement.type === InventoryMovementType.OUT ? warningColor : goodColor;
    const place = describePlace(movement);
    // A transfer shows no direction icon, because the arrow between its two places already tells
    // the way. The icon's label is given to screen readers, as the direction is not written out
    // anywhere else in the row.
    return (
      <>
        {movement.type && !into && (
          <View role="img" aria-label={text}>
            <Icon name={icon} color={inkOf(this.colors)} />
          </View>
        )}
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={2}>
            {movement.item?.name}
          </Text>
          <Text style={this.styles.place} numberOfLines={2}>
            {into ? `${place} → ${describePlace(into)}` : place}
          </Text>
        </View>
        <Text style={this.styles.amount}>{this.amount}</Text>
      </>
    );
  }

  override render() {
    const { movement, onPress, onRemove, testID } = this.props;
    // The remove button sits beside the touchable and not inside it, so pressing it does not also
    // trigger `onPress`. The test id goes to the content in either form, so it can be found
    // whether or not the row can be pressed.
    return (
      <View style={[this.styles.container, onRemove && this.styles.container_removable]}>
        {onPress ? (
          <Touchable style={this.styles.press} onPress={() => onPress(movement)} testID={testID}>
            {this.renderContent()}
          </Touchable>
        ) : (
          <View style={this.styles.press} testID={testID}>
            {this.renderContent()}
          </View>
        )}
        {onRemove && (
          <IconButton
            icon="trash-can-outline"
            label={`${texts.word_remove}: ${movement.item?.name}`}
            onPress={() => onRemove(movement)}
            testID={`${testID}-remove`}
          />
        )}
      </View>
    );
  }
}

export default withAppearance(MovementRow, styles);
