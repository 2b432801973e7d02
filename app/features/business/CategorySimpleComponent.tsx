/*
 * Shows a category as one line: a round picture on the category's colour, then its name. The same
 * content goes into one of two shells. With onPress it is a touchable row that ends in a chevron;
 * without it, a plain view that promises no action.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import ResourceImageComponent from '@/ui/parts/ResourceImageComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';

interface CategoryProps {
  category: BusinessCategory;
  /**
   * Receives the category itself, so one handler can serve a whole list of rows.
   */
  onPress?: (category: BusinessCategory) => void;
  style?: StyleProp<ViewStyle>;
  /**
   * Is put on the touchable row, not on the plain one.
   */
  testID?: string;
}

/**
 * The picture's radius of 15 is half its side of 30, which makes it a circle.
 */
const styles = (colors: Palette) => ({
  container: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  picture: { width: 30, height: 30, borderRadius: 15 },
  text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
});

/** What kind of business it is. */
class CategorySimpleComponent extends RowComponent<CategoryProps> {
  getSize() {
    // Must equal the container's height in the styles, or the size that the row reports differs
    // from the one it is drawn with.
    return 44;
  }

  override render() {
    const { category, onPress, style, testID } = this.props;
    // Built once, before the choice of shell, so that both forms look alike up to the chevron.
    const content = (
      <>
        <ResourceImageComponent
          source={category.getImage()}
          resourceSizeType={ResourceResizeType.SMALL}
          contentStyle={[this.styles.picture, { backgroundColor: category.getColor() }]}
        />
        <Text style={this.styles.text} numberOfLines={1}>
          {category.getName()}
        </Text>
      </>
    );
    if (!onPress) return <View style={[this.styles.container, style]}>{content}</View>;
    return (
      <Touchable style={[this.styles.container, style]} onPress={() => onPress(category)} testID={testID}>
        {content}
        <Icon name="chevron-right" color={this.colors.iconMuted} />
      </Touchable>
    );
  }
}

export default withAppearance(CategorySimpleComponent, styles);
