/*
 * Draws the name of a category as a heading at the bottom of a box of fixed height. The height
 * reported by getSize comes from the same function as the one in the container style, so the two
 * agree as long as both keep using it.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { withAppearance } from '@/ui/base/BaseComponent';
import { RowComponent } from '@/ui/lists/RowComponent';
import styles, { getContainerHeight } from './ItemCategoryHeaderComponent.styles';

interface ItemCategoryHeaderProps {
  itemCategory: ItemCategory;
  style?: StyleProp<ViewStyle>;
}

/** Opens the part of a catalog list that holds one category. */
class ItemCategoryHeaderComponent extends RowComponent<ItemCategoryHeaderProps> {
  getSize() {
    return getContainerHeight();
  }

  override render() {
    // The passed style is applied after the container's own, so a height in it would change what
    // is drawn but not what getSize answers.
    const { itemCategory, style } = this.props;
    return (
      <View style={[this.styles.container, style]}>
        <Text style={this.styles.title_text} numberOfLines={1} adjustsFontSizeToFit accessibilityRole="header">
          {itemCategory.getName()}
        </Text>
      </View>
    );
  }
}

export default withAppearance(ItemCategoryHeaderComponent, styles);
