import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { ALLERGEN_ICON_ROW_EXTRA } from '@/features/catalog/AllergenChipComponent.styles';
import ItemPicture from '@/features/catalog/ItemPicture';
import { formatNumberAbbreviate } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { lite } from '@/foundation/texts/lites/lite';
import type { Item } from '@/models/catalog/Item';
import { LayoutItemDirection } from '@/ui/base/AppearanceManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { LitePalette } from '@/ui/base/LitePalette';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import styles, { getContainerHeight, liteStyles, PICTURE_HEIGHT } from './ItemProfessionalComponent.styles';
import ItemTexts from './ItemTexts';

const texts = textsOf(lite);

export interface ItemCellLook {
  itemLayoutDirection?: LayoutItemDirection;
  /** Every cell of the list has the same height, as beside others in a grid. */
  uniformListHeight?: boolean;
  /** For customers who stand before the screen. */
  large?: boolean;
}

export interface ItemCellProps extends ItemCellLook {
  item?: Item | null;
  onPress?: (item: Item) => void;
  /** One more; also what a press on the cell does once there is one. */
  onAdd?: (item: Item) => void;
  onRemove?: (item: Item) => void;
  selected?: boolean;
  quantity?: number;
  /** Chosen items show how many there are, instead of a check mark. */
  showQuantity?: boolean;
  /** There is never more than this one: it can only be taken away. */
  singleUnit?: boolean;
  showCategoryColor?: boolean;
  /** Where it is known: a narrow cell arranges itself otherwise. */
  width?: number;
  hidePrice?: boolean;
  liteCatalog?: boolean;
  style?: StyleProp<ViewStyle>;
  testIDPrefix?: string;
}

/** A cell with neither a description nor allergens is lower by this. */
const PLAIN_LESS = 24;

/** With less, the stepper stands below the name instead of beside it. */
const ROOMY = 330;
/** With less, the texts need the place of the picture. */
const ROOM_FOR_PICTURE = 230;

/** How high the cell of an item is, known before it is drawn. */
export function getItemCellHeight(
  item: Item | null | undefined,
  { itemLayoutDirection, uniformListHeight }: ItemCellLook,
) {
  const height = getContainerHeight() + (itemLayoutDirection === LayoutItemDirection.VERTICAL ? PICTURE_HEIGHT : 0);
  if (!item) return height;
  if (item.hasAllergens()) return item.hasDescription() ? height + ALLERGEN_ICON_ROW_EXTRA : height;
  return uniformListHeight || item.hasDescription() ? height : height - PLAIN_LESS;
}

/** One catalog item, and how much of it was chosen. */
class ItemProfessionalComponent extends RowComponent<ItemCellProps> {
  getSize() {
    return getItemCellHeight(this.props.item, this.props);
  }

  handleOnPress = () => {
    const { item, quantity = 0, onAdd, onPress } = this.props;
    if (item) (onAdd && quantity > 0 ? onAdd : onPress)?.(item);
  };
  handleOnPressAdd = () => this.props.item && this.props.onAdd?.(this.props.item);
  handleOnPressRemove = () => this.props.item && this.props.onRemove?.(this.props.item);

  private get isVertical() {
    return this.props.itemLayoutDirection === LayoutItemDirection.VERTICAL;
  }

  private look(entry: string) {
    return this.props.liteCatalog ? [this.styles[entry], liteStyles[entry]] : this.styles[entry];
  }

  private get testID() {
    const { testIDPrefix } = this.props;
    return (control: number) => testIDPrefix && `${testIDPrefix}-control-${control}`;
  }

  renderRemove(icon: string, control: number) {
    return (
      <Touchable
        style={[this.styles.button, this.look('button_remove')]}
        hitSlop={2}
        onPress={this.handleOnPressRemove}
        accessibilityLabel={`${texts.word_less}: ${this.props.item?.getName()}`}
        testID={this.testID(control)}
      >
        <Icon name={icon} size={22} color={this.props.liteCatalog ? LitePalette.ink : this.colors.iconPrimary} />
      </Touchable>
    );
  }

  renderStepper() {
    const { item, quantity = 0, singleUnit, width = ROOMY } = this.props;
    // The rest of a narrow cell adds one as well.
    const hasRoom = this.isVertical || width >= ROOM_FOR_PICTURE;
    if (singleUnit) return this.renderRemove('trash-can-outline', 1);
    return (
      <View style={[this.styles.stepper, this.isVertical && this.look('stepper_on_picture')]}>
        {this.renderRemove(quantity === 1 ? 'trash-can-outline' : 'minus', 1)}
        <Text style={this.look('quantity_text')} numberOfLines={1} aria-live="polite">
          {formatNumberAbbreviate(quantity)}
        </Text>
        {hasRoom && (
          <Touchable
            style={[this.styles.button, this.look('button_add')]}
            hitSlop={2}
            onPress={this.handleOnPressAdd}
            accessibilityLabel={`${texts.word_more}: ${item?.getName()}`}
            testID={this.testID(2)}
          >
            <Icon name="plus" size={24} color={this.colors.textOnDark} />
          </Touchable>
        )}
      </View>
    );
  }

  /** What was chosen, and how to change it. */
  renderControl() {
    const { selected, showQuantity, onRemove } = this.props;
    if (selected && showQuantity) return this.renderStepper();
    if (selected) {
      return (
        <View style={this.styles.badge}>
          <Icon name="check" size={20} color={this.colors.textOnDark} />
        </View>
      );
    }
    return onRemove && !showQuantity ? this.renderRemove('trash-can-outline', 3) : null;
  }

  private renderPicture(item: Item) {
    const style = this.isVertical ? this.styles.picture_vertical : this.styles.picture;
    // No item of the catalog: it asks for an amount.
    const isKeypad = this.props.liteCatalog && Number(item.id) < 0 && item.price === null;
    if (!isKeypad) return <ItemPicture item={item} style={style} />;
    return (
      <View style={[style, liteStyles.keypad]}>
        <Icon name="dialpad" size={40} color={LitePalette.icon} />
      </View>
    );
  }

  get liteTaxLabel() {
    const rate = this.props.item?.itemTaxes?.find(({ taxSetting }) => taxSetting?.rate)?.taxSetting?.rate;
    return rate ? texts.formatString(texts.lite_sale_tax, Math.round(rate * 100)) : null;
  }

  override render() {
    const { item, selected, quantity, uniformListHeight, showCategoryColor } = this.props;
    const { width = ROOMY, hidePrice, liteCatalog, style } = this.props;
    if (!item) return null;
    const vertical = this.isVertical;
    const control = this.renderControl();
    const isLow = !vertical && width < ROOMY;
    const isBeside = !!control && !vertical && !isLow;
    const below = control && isLow && (width < ROOM_FOR_PICTURE ? this.styles.above_count : this.styles.above_control);
    // Beside a higher cell it fills the line.
    const height = uniformListHeight ? { flexGrow: 1, minHeight: heightOfRow(this) } : { height: heightOfRow(this) };
    const category = showCategoryColor && item.itemCategory?.id ? item.itemCategory : null;
    const count = quantity ? `, ${quantity}` : '';
    return (
      <View style={[this.styles.container, height, style]}>
        <Touchable
          style={[this.look('card'), vertical && this.styles.card_vertical, selected && this.look('card_selected')]}
          onPress={this.handleOnPress}
          accessibilityLabel={`${item.getName()}, ${item.getAmount()}${count}`}
          testID={this.props.testIDPrefix}
        >
          {category && (
            <View
              style={[
                this.styles.mark,
                vertical && this.styles.mark_vertical,
                { backgroundColor: category.getColor() },
              ]}
            />
          )}
          {(vertical || width >= ROOM_FOR_PICTURE) && this.renderPicture(item)}
          <View style={[this.styles.content, isBeside && this.styles.content_beside_control]}>
            <ItemTexts
              item={item}
              titleLines={uniformListHeight && !item.hasDescription() && !item.hasAllergens() ? 2 : 1}
              narrow={isBeside}
              hidePrice={hidePrice}
              taxLabel={liteCatalog && !below ? this.liteTaxLabel : null}
              lite={liteCatalog}
              lowerStyle={below || undefined}
            />
          </View>
        </Touchable>
        {control && (
          <View
            style={[this.styles.control, isLow && this.styles.control_low, vertical && this.styles.control_on_picture]}
          >
            {control}
          </View>
        )}
      </View>
    );
  }
}

export default withAppearance(ItemProfessionalComponent, styles);
