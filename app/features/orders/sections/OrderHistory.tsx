import { Text, View } from 'react-native';
import { getOrderStatusAttributes } from '@/foundation/captions/orderAttributes';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import type { OrderStatusChange } from '@/models/orders/OrderStatusChange';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 24, paddingVertical: 12 },
  change: { flexDirection: 'row', gap: 12 },
  track: { alignItems: 'center', width: 12 },
  dot: { width: 12, height: 12, marginTop: 4, borderRadius: 6 },
  line: { flex: 1, width: 2, backgroundColor: colors.borderPrimary },
  texts: { flex: 1, paddingBottom: 12 },
  status: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  date: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** How the order has come to where it stands, oldest first. */
class OrderHistory extends BasePureComponent<{ changes: readonly OrderStatusChange[] }> {
  override render() {
    const changes = [...this.props.changes].sort((one, other) => Number(one.createdAt) - Number(other.createdAt));
    return (
      <View style={this.styles.container}>
        {changes.map(({ orderStatus, createdAt }, place) => {
          const { text, color } = getOrderStatusAttributes(orderStatus);
          return (
            <View key={`${orderStatus} ${Number(createdAt)}`} style={this.styles.change}>
              <View style={this.styles.track}>
                <View style={[this.styles.dot, { backgroundColor: color }]} />
                {place < changes.length - 1 && <View style={this.styles.line} />}
              </View>
              <View style={this.styles.texts}>
                <Text style={this.styles.status}>{text}</Text>
                <Text style={this.styles.date}>{formatOrderDateWithHour(createdAt)}</Text>
              </View>
            </View>
          );
        })}
      </View>
    );
  }
}

export default withAppearance(OrderHistory, styles);
