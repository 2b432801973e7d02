/*
 * Draws a business as a row: its picture or initials beside its name, and in the large form its
 * category underneath. The size prop steers everything, as it picks the height, the picture and
 * the text style. The category is passed on without a press handler, so it shows as a plain line.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { Business } from '@/models/business/Business';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import CategorySimpleComponent from './CategorySimpleComponent';

interface ProfileProps {
  business: Business;
  /** Small among the parts of an order, large at the head of a page about the business. */
  size: 'small' | 'large';
  style?: StyleProp<ViewStyle>;
}

/**
 * The keys here, in pictures and in the text styles must match the values of size, which serves as
 * the index to all three.
 */
const heights = { small: 72, large: 148 };
const pictures = { small: 44, large: 90 };

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  small: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  large: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
});

/** The business that serves, as its customers know it. */
class BusinessProfileComponent extends RowComponent<ProfileProps> {
  /**
   * Used as a least height in render, not a fixed one, so a name of two lines can make the row
   * grow.
   */
  getSize() {
    return heights[this.props.size];
  }

  override render() {
    const { business, size, style } = this.props;
    // May be missing; the large form then shows the name alone and keeps its least height of 148.
    const category = business.businessCategory;
    return (
      <View style={[this.styles.container, { minHeight: heightOfRow(this) }, style]}>
        <AvatarComponent size={pictures[size]} source={business.getImage()} initials={business.getInitials()} />
        <View style={this.styles.texts}>
          <Text style={this.styles[size]} numberOfLines={2}>
            {business.name}
          </Text>
          {size === 'large' && category && <CategorySimpleComponent category={category} />}
        </View>
      </View>
    );
  }
}

export default withAppearance(BusinessProfileComponent, styles);
