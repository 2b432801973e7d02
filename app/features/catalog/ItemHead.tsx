import { Text, View } from 'react-native';
import { getItemTypeAttributes } from '@/foundation/captions/catalogAttributes';
import type { Palette } from '@/foundation/palette';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type Item, ItemStatus } from '@/models/catalog/Item';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import ItemPicture from './ItemPicture';

const texts = textsOf(itemRecords);

interface ItemHeadProps {
  item: Item;
  /** Changes the picture. */
  onPressPicture?: () => void;
  /** Changes the price. */
  onPressPrice?: () => void;
}

const styles = (colors: Palette) => ({
  container: { padding: 24, gap: 16 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  picture: { width: 88, height: 88, borderRadius: 8 },
  edit: {
    position: 'absolute',
    right: -6,
    bottom: -6,
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 14,
  },
  texts: { flex: 1, gap: 2 },
  name_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  kind_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  price: { marginTop: 4, flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 8 },
  price_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  description_text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.primaryText },
});

/** What an item is and costs, at a glance. */
class ItemHead extends BaseComponent<ItemHeadProps> {
  renderPicture() {
    const { item, onPressPicture } = this.props;
    const picture = <ItemPicture item={item} style={this.styles.picture} />;
    if (!onPressPicture) return picture;
    return (
      <Touchable
        onPress={onPressPicture}
        accessibilityLabel={texts.item_image_choose}
        testID="item-service-summary-picture"
      >
        {picture}
        <View style={this.styles.edit}>
          <Icon name="camera-outline" size={16} color={this.colors.textOnDark} />
        </View>
      </Touchable>
    );
  }

  renderPrice() {
    const { item, onPressPrice } = this.props;
    const price = (
      <Text style={this.styles.price_text} testID="item-service-summary-price">
        {item.getAmount()}
      </Text>
    );
    if (!onPressPrice) return <View style={this.styles.price}>{price}</View>;
    return (
      <Touchable
        style={this.styles.price}
        onPress={onPressPrice}
        hitSlop={12}
        accessibilityLabel={texts.item_price_change}
        testID="item-service-summary-edit-price"
      >
        {price}
        <Icon name="pencil-outline" size={18} color={this.colors.iconMuted} />
      </Touchable>
    );
  }

  override render() {
    const { item } = this.props;
    const kind = [
      item.itemCategory?.name,
      getItemTypeAttributes(item.type).text,
      item.status === ItemStatus.INACTIVE && texts.item_inactive,
      item.allowedPos === false && texts.item_hidden_pos,
    ];
    return (
      <View style={this.styles.container}>
        <View style={this.styles.line}>
          {this.renderPicture()}
          <View style={this.styles.texts}>
            <Text style={this.styles.name_text} accessibilityRole="header">
              {item.getName()}
            </Text>
            <Text style={this.styles.kind_text}>{kind.filter(Boolean).join(' · ')}</Text>
            {this.renderPrice()}
          </View>
        </View>
        {item.hasDescription() && <Text style={this.styles.description_text}>{item.description}</Text>}
      </View>
    );
  }
}

export default withAppearance(ItemHead, styles);
