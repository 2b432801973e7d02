/*
 * Draws one found business as a list row of fixed height, with its picture, name and category. It
 * can be pressed when it is given a handler, and is a plain view when it is not. The list takes
 * its size and key from the methods here.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import ShopPicture from '@/features/business/ShopPicture';
import type { Palette } from '@/foundation/palette';
import type { Business } from '@/models/business/Business';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';

interface SearchRowProps {
  business: Business;
  /**
   * Receives the business itself, so one handler can serve every row.
   */
  onPress?: (business: Business) => void;
  selected?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Used by the container style and by getSize alike, so the height the list reckons with is the
 * height drawn. Change it here and not in the style.
 */
const HEIGHT = 78;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  selected: { backgroundColor: colors.primaryContent },
  texts: { flex: 1, gap: 2 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  category: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** A business that somebody has searched for. */
class BusinessSearchComponent extends RowComponent<SearchRowProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * The id and not the name, since two businesses may be called the same.
   */
  override getKey() {
    return String(this.props.business.id);
  }

  override render() {
    const { business, onPress, selected, style, testID } = this.props;
    // The later entry wins: the selected colour goes over the container, and the caller's style
    // over both.
    const look = [this.styles.container, selected && this.styles.selected, style];
    const content = (
      <>
        <ShopPicture business={business} width={48} radius={4} />
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {business.name}
          </Text>
          <Text style={this.styles.category} numberOfLines={1}>
            {business.businessCategory?.getName() ?? ''}
          </Text>
        </View>
      </>
    );
    if (!onPress) return <View style={look}>{content}</View>;
    return (
      <Touchable style={look} activeOpacity={0.7} onPress={() => onPress(business)} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(BusinessSearchComponent, styles);
