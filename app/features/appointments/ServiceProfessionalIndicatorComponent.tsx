import { type StyleProp, View, type ViewStyle } from 'react-native';
import { isEmpty } from '@/foundation/format/names';
import type { Service } from '@/models/orders/Service';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';

export const SERVICE_PROFESSIONAL_INDICATOR_SIZE = 24;

interface IndicatorProps {
  service: Service;
  size?: number;
  style?: StyleProp<ViewStyle>;
}

/** How an appointment stands, as a ring around the face of who holds it, or as a dot. */
class ServiceProfessionalIndicatorComponent extends BasePureComponent<IndicatorProps> {
  override render() {
    const { service, size = SERVICE_PROFESSIONAL_INDICATOR_SIZE, style } = this.props;
    const { color, text } = service.getStatusAttributes();
    const picture = service.professionalUser?.getImage();
    const round: ViewStyle = { width: size, height: size, flexGrow: 0, flexShrink: 0, borderRadius: size / 2 };
    const named = { role: 'img', 'aria-label': text } as const;
    if (isEmpty(picture)) return <View style={[round, { backgroundColor: color }, style]} {...named} />;
    const ring: ViewStyle = { alignItems: 'center', justifyContent: 'center', borderWidth: 2, overflow: 'hidden' };
    return (
      <View style={[round, ring, { borderColor: color }, style]} {...named}>
        <AvatarComponent size={Math.max(size - 4, 8)} source={picture} resourceSizeType={ResourceResizeType.SMALL} />
      </View>
    );
  }
}

export default withAppearance(ServiceProfessionalIndicatorComponent);
