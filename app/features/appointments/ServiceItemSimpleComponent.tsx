/*
 * Draws one service item as a row: picture if it has an address, name, a line with duration and
 * modifiers, and the price. It keeps no state: the item and its getters supply the content, and
 * the optional handler decides whether a close button stands at the end. The button passes the
 * item itself back, so one handler can serve many rows. The height that getSize reports and the
 * least height of the container come from one constant and must stay equal.
 */
import { type StyleProp, Text, type TextStyle, View } from 'react-native';
import { getPrettyDuration } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import ResourceImageComponent from '@/ui/parts/ResourceImageComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';

interface ServiceItemProps {
  serviceItem: ServiceItem;
  /**
   * Laid over the row's own price styles as the last in the array, so its values win over both the
   * font and the margin set here.
   */
  amountStyle?: StyleProp<TextStyle>;
  /** Without it the row is only read. */
  onPress?: (serviceItem: ServiceItem) => void;
  /** What a press does. */
  label?: string;
  /**
   * Lands on the close button, not on the row, so it has an effect only together with onPress.
   */
  testID?: string;
}

const HEIGHT = 65;

const styles = (colors: Palette) => ({
  container: { minHeight: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 24 },
  image: { width: 44, height: 44, borderWidth: 1, borderColor: colors.borderContent, borderRadius: 4 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { marginRight: 24, fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', marginRight: 12 },
  amount_beside: { marginRight: 0 },
});

/** One thing that is done in an appointment, with its time and price. */
class ServiceItemSimpleComponent extends RowComponent<ServiceItemProps> {
  /**
   * Answers with a fixed 65 without measuring. The container may still grow beyond that, since the
   * constant is its minimum there, and such growth is not reported.
   */
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { serviceItem, amountStyle, onPress, label, testID } = this.props;
    const { resourceUrl, duration, currency } = serviceItem;
    // A duration of 0 or null and an empty modifier text both fall out here, so the separator
    // stands only between two real parts. With neither left the array is empty and the second line
    // is not drawn.
    const details = [duration && getPrettyDuration(duration), serviceItem.getModifiersText()].filter(Boolean);
    return (
      <View style={this.styles.container}>
        {!!resourceUrl && (
          <ResourceImageComponent
            source={resourceUrl}
            resourceSizeType={ResourceResizeType.SMALL}
            contentStyle={this.styles.image}
          />
        )}
        <View style={this.styles.texts}>
          <FitText style={this.styles.name}>{serviceItem.getName()}</FitText>
          {details.length > 0 && (
            <Text style={this.styles.text} numberOfLines={1}>
              {details.join(' · ')}
            </Text>
          )}
        </View>
        <Text style={[this.styles.amount, onPress && this.styles.amount_beside, amountStyle]}>
          {formatAmount(currency, serviceItem.getTotalPrice())}
        </Text>
        {onPress && (
          <Touchable
            style={this.styles.button}
            onPress={() => onPress(serviceItem)}
            accessibilityLabel={`${label}: ${serviceItem.getName()}`}
            testID={testID}
          >
            <Icon name="close" size={20} color={this.colors.iconMuted} />
          </Touchable>
        )}
      </View>
    );
  }
}

export default withAppearance(ServiceItemSimpleComponent, styles);
