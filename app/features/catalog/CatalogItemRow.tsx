import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type Item, ItemStatus, ItemType } from '@/models/catalog/Item';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import ChoiceMark from '@/ui/parts/ChoiceMark';
import { Icon } from '@/ui/parts/Icon';
import ItemPicture from './ItemPicture';

const texts = textsOf(itemRecords);

interface CatalogItemProps {
  item: Item;
  onPress?: (item: Item) => void;
  /** One of several to choose from; undefined where there is no choice. */
  selected?: boolean;
  /** Stands at the end in place of the arrow. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const HEIGHT = 72;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  picture: { width: 48, height: 48, borderRadius: 8 },
  texts: { flex: 1 },
  title_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  subtitle_text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  price_text: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
});

/** What tells it from others of its name, most telling first. */
const describe = (item: Item) => {
  const parts = [
    item.status === ItemStatus.INACTIVE && texts.item_inactive,
    item.allowedPos === false && texts.item_hidden_pos,
    item.type === ItemType.SERVICE && item.getDuration(),
    item.description,
    item.sku,
  ];
  return parts.filter(Boolean).join(' · ');
};

/** An item as its owner looks at it: what it is and what it costs. */
class CatalogItemRow extends RowComponent<CatalogItemProps> {
  getSize() {
    return HEIGHT;
  }

  renderEnd() {
    const { selected, onPress, children } = this.props;
    if (children) return children;
    if (selected !== undefined) return <ChoiceMark chosen={selected} several />;
    return onPress && <Icon name="chevron-right" color={this.colors.iconMuted} />;
  }

  override render() {
    const { item, onPress, selected, style, testID } = this.props;
    const subtitle = describe(item);
    const content = (
      <>
        <ItemPicture item={item} style={this.styles.picture} />
        <View style={this.styles.texts}>
          <Text style={this.styles.title_text} numberOfLines={subtitle ? 1 : 2}>
            {item.getName()}
          </Text>
          {!!subtitle && (
            <Text style={this.styles.subtitle_text} numberOfLines={1}>
              {subtitle}
            </Text>
          )}
        </View>
        <Text style={this.styles.price_text}>{item.getAmount()}</Text>
        {this.renderEnd()}
      </>
    );
    if (!onPress) return <View style={[this.styles.container, style]}>{content}</View>;
    return (
      <Touchable
        style={[this.styles.container, style]}
        onPress={() => onPress(item)}
        role={selected === undefined ? 'button' : 'checkbox'}
        aria-checked={selected}
        accessibilityLabel={`${item.getName()}, ${item.getAmount()}`}
        testID={testID}
      >
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(CatalogItemRow, styles);
