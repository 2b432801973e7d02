/*
 * Shows when an order can be picked up, how many minutes are left, and a button to change the time
 * where the caller allows it. The time comes from the order, and the rest is worked out from the
 * clock at each render. A timer asks for those renders, because the minutes pass without any
 * change of the props.
 */
import { Text, View } from 'react-native';
import { formatDateHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { Order } from '@/models/orders/Order';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(orderRecords);

interface ReadyTimeProps {
  order: Order;
  /** Missing where the time stands. */
  onPressChange?: () => void;
}

const MINUTE_MS = 60_000;

const styles = (colors: Palette) => ({
  container: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 24,
    paddingVertical: 12,
  },
  texts: { flexGrow: 1 },
  time: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  left: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

const describeRest = (ready: Date) => {
  // Rounds up, so 61 seconds read as 2 minutes and the last second still as 1. At zero or later
  // the other text takes over.
  const minutes = Math.ceil((ready.getTime() - Date.now()) / MINUTE_MS);
  return minutes > 0 ? fillText(texts.order_ready_in, { minutes }) : texts.order_ready_said;
};

/** When the rider of a delivery provider can come, and how long that still is. */
class OrderReadyTime extends ManagedComponent<ReadyTimeProps> {
  override componentDidMount() {
    // Twice a minute, so the number shown lags behind by about half a minute at most.
    const clock = setInterval(() => this.forceUpdate(), MINUTE_MS / 2);
    // The timer has to end with the component, or it would go on asking for renders of something
    // that is gone.
    this.releases.add(() => clearInterval(clock));
  }

  override render() {
    const { order, onPressChange } = this.props;
    const ready = order.readyForPickupTime;
    // With a handler but no time yet the section still appears, holding just the button.
    if (!ready && !onPressChange) return null;
    return (
      <Section>
        <View style={this.styles.container}>
          {ready && (
            <View style={this.styles.texts}>
              <Text style={this.styles.time}>
                {fillText(texts.order_ready_at, { time: formatDateHour(inShop(ready)) })}
              </Text>
              <Text style={this.styles.left}>{describeRest(ready)}</Text>
            </View>
          )}
          {onPressChange && (
            <OrderActionButtonComponent
              title={texts.order_ready_change}
              icon="clock-outline"
              onPress={onPressChange}
              testID="order-detail-ready-time"
            />
          )}
        </View>
      </Section>
    );
  }
}

export default withAppearance(OrderReadyTime, styles);
