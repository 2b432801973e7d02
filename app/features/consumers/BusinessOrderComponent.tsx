/*
 * Draws a shop as a list row with its picture, name and description. It can be pressed only if the
 * owner passes onPress, and otherwise stays a plain view of the same look.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import ShopPicture from '@/features/business/ShopPicture';
import type { Palette } from '@/foundation/palette';
import type { Business } from '@/models/business/Business';
import { withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { describeShop } from './shop';
import TwoLines from './TwoLines';

interface ShopRowProps {
  business: Business;
  onPress?: (business: Business) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const HEIGHT = 78;

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  picture: { borderWidth: 1, borderColor: colors.borderContent },
});

/** The shop at which somebody has ordered. */
class BusinessOrderComponent extends RowComponent<ShopRowProps> {
  /**
   * The list learns the height from here and render takes it through heightOfRow, so a new height
   * belongs in HEIGHT and not in the styles.
   */
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { business, onPress, style, testID } = this.props;
    // Later entries win in a style array, so a style from the owner can override the container and
    // even the height.
    const look = [this.styles.container, { height: heightOfRow(this) }, style];
    const content = (
      <>
        <ShopPicture business={business} width={48} style={this.styles.picture} />
        <TwoLines name={business.name ?? ''} text={describeShop(business)} />
      </>
    );
    // The testID is set only on the row that can be pressed; this one carries none.
    if (!onPress) return <View style={look}>{content}</View>;
    return (
      <Touchable style={look} onPress={() => onPress(business)} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(BusinessOrderComponent, styles);
