import type { StyleProp, ViewStyle } from 'react-native';
import type { Item } from '@/models/catalog/Item';
import TintedPicture from '@/ui/parts/TintedPicture';

interface ItemPictureProps {
  item: Item;
  style?: StyleProp<ViewStyle>;
}

/** The item's picture, in the colour of its category. */
const ItemPicture = ({ item, style }: ItemPictureProps) => (
  <TintedPicture name={item.getName()} source={item.getImage()} color={item.itemCategory?.getColor()} style={style} />
);

export default ItemPicture;
