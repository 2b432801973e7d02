/*
 * Draws a small round mark for an appointment in the colour of its state. With a picture of the
 * professional, the colour is a ring around it; without one, it fills the dot, and initials are
 * added if there is room. Both forms share one outer size and one spoken label.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import { isEmpty } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import type { Service } from '@/models/orders/Service';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';

export const SERVICE_PROFESSIONAL_INDICATOR_SIZE = 24;
/** A smaller dot has no room for letters. */
const LEGIBLE = 20;

interface IndicatorProps {
  service: Service;
  /**
   * Outer width and height, border included. At 20 and above the initials are shown; at 19 they
   * are not.
   */
  size?: number;
  style?: StyleProp<ViewStyle>;
}

const styles = (colors: Palette) => ({
  initials: { fontFamily: FontFamily.bold, fontSize: 10, color: colors.textOnDark },
});

/** How an appointment stands, as a ring around the face of who holds it, or as a dot with her initials. */
class ServiceProfessionalIndicatorComponent extends BasePureComponent<IndicatorProps> {
  override render() {
    const { service, size = SERVICE_PROFESSIONAL_INDICATOR_SIZE, style } = this.props;
    const { color, text } = service.getStatusAttributes();
    const picture = service.professionalUser?.getImage();
    // Half the size as radius makes a circle, 12 for 24. With growing and shrinking off, a crowded
    // row cannot squeeze it into an oval.
    const round: ViewStyle = { width: size, height: size, flexGrow: 0, flexShrink: 0, borderRadius: size / 2 };
    // The colour alone says nothing to a screen reader, so the state's text is given as the label
    // in both forms.
    const named = { role: 'img', 'aria-label': text } as const;
    const centred: ViewStyle = { alignItems: 'center', justifyContent: 'center' };
    if (isEmpty(picture))
      return (
        <View style={[round, centred, { backgroundColor: underWhite(color) }, style]} {...named}>
          {size >= LEGIBLE && <Text style={this.styles.initials}>{service.professionalUser?.getInitials()}</Text>}
        </View>
      );
    // The border takes 2 on either side, so a mark of 24 leaves 20 for the face. The face never
    // gets smaller than 8: at size 10 it would be 6, is raised to 8, and the overflow is cut off
    // at the ring.
    const ring: ViewStyle = { ...centred, borderWidth: 2, overflow: 'hidden' };
    return (
      <View style={[round, ring, { borderColor: color }, style]} {...named}>
        <AvatarComponent size={Math.max(size - 4, 8)} source={picture} resourceSizeType={ResourceResizeType.SMALL} />
      </View>
    );
  }
}

export default withAppearance(ServiceProfessionalIndicatorComponent, styles);
