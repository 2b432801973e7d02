/*
 * Shows a service type as a round icon beside one line of text, which is cut off when it doesn't
 * fit.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { ServiceType } from '@/models/orders/Service';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(order);

/**
 * The radius of 15 is half the circle's 30, which makes it round. The container's 36 leaves 3
 * above and below the circle.
 */
const styles = (colors: Palette) => ({
  container: { height: 36, flexDirection: 'row', alignItems: 'center', gap: 8 },
  circle: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 15,
  },
  text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
});

/** Whether customers come, or are visited. */
class ServiceTypeComponent extends BasePureComponent<{ type: ServiceType }> {
  override render() {
    // One flag picks both icon and text, so they can't disagree. Only LOCAL is tested for:
    // whatever else comes in is shown with the car and the on-site text.
    const isLocal = this.props.type === ServiceType.LOCAL;
    return (
      <View style={this.styles.container}>
        <View style={this.styles.circle}>
          <Icon name={isLocal ? 'storefront-outline' : 'car-outline'} size={18} color={this.colors.textOnDark} />
        </View>
        <Text style={this.styles.text} numberOfLines={1}>
          {isLocal ? texts.order_type_local : texts.order_type_on_site}
        </Text>
      </View>
    );
  }
}

export default withAppearance(ServiceTypeComponent, styles);
