import type { StyleProp, ViewStyle } from 'react-native';
import type { Item } from '@/models/catalog/Item';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';
import TintedPicture from '@/ui/parts/TintedPicture';

interface ItemPictureProps {
  item: Item;
  isLarge?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The item's picture, in the colour of its category. */
const ItemPicture = ({ item, isLarge, style }: ItemPictureProps) => (
  <TintedPicture
    name={item.getName()}
    source={item.getImage()}
    color={item.itemCategory?.getColor()}
    size={isLarge ? ResourceResizeType.LARGE : undefined}
    style={style}
  />
);

export default ItemPicture;
