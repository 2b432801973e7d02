/*
 * Draws a square or rounded picture of a business, with a fallback laid inside RemoteImage as its
 * child. The fallback is the image of the business category or, without one, the initials of the
 * business. The category's colour, made sheer by tradeTint, lies behind both.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { sheerOf } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import type { Business } from '@/models/business/Business';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import { ResourceResizeType, resourceAddress } from '@/ui/parts/ResourceResizeType';

/** A breath of a trade's colour, behind its sign. */
export const tradeTint = (colors: Palette, color: string) => sheerOf(color, colors.logoType === 'dark' ? 0.34 : 0.2);

interface ShopPictureProps {
  business: Business;
  /** And its height. */
  width: number;
  /** Half of the width makes a round one. */
  radius?: number;
  style?: StyleProp<ViewStyle>;
}

const styles = (colors: Palette) => ({
  container: {
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    overflow: 'hidden',
  },
  initials: { fontFamily: FontFamily.bold, color: colors.primaryText },
});

/** The photograph of a shop, else the sign of its trade on a breath of that trade's colour. */
class ShopPicture extends BasePureComponent<ShopPictureProps> {
  /**
   * The size is that of the sign, not of the picture: a width of 100 gives a sign of 62, and
   * initials with a font size of 31.
   */
  private renderSign(size: number) {
    const { business } = this.props;
    const sign = resourceAddress(business.businessCategory?.getImage(), ResourceResizeType.SMALL);
    if (!sign) return <Text style={[this.styles.initials, { fontSize: size * 0.5 }]}>{business.getInitials()}</Text>;
    return (
      <View style={{ width: size, height: size }}>
        <RemoteImage address={sign} resizeMode="contain" />
      </View>
    );
  }

  override render() {
    const { business, width, radius = 8, style } = this.props;
    const color = business.businessCategory?.getColor();
    // Without a colour this is no style at all, and the container's own background stays. It comes
    // after the container so that it wins, and before style so that a caller can still override
    // it.
    const tint = color && { backgroundColor: tradeTint(this.colors, color) };
    // A width of 100 still takes the small image, 101 the medium one.
    const kind = width > 100 ? ResourceResizeType.MEDIUM : ResourceResizeType.SMALL;
    return (
      <View style={[this.styles.container, { width, height: width, borderRadius: radius }, tint, style]} aria-hidden>
        <RemoteImage address={resourceAddress(business.getImage(), kind)}>
          {this.renderSign(Math.round(width * 0.62))}
        </RemoteImage>
      </View>
    );
  }
}

export default withAppearance(ShopPicture, styles);
