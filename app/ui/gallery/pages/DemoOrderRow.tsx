import { Text, View } from 'react-native';
import {
  getOrderStatusAttributes,
  getOrderTypeAttributes,
  getSourceEntityAttributes,
} from '@/foundation/captions/orderAttributes';
import { formatAmount } from '@/foundation/format/money';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { isTabletHorizontal } from '@/shell/session/screen';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import StatusBadge from '@/ui/parts/StatusBadge';
import type { DemoOrder } from './demoOrders';

const styles = (colors: Palette) => ({
  container: { height: 112, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 24 },
  texts: { flex: 1, marginHorizontal: 8 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { fontFamily: FontFamily.bold, color: colors.primaryText },
  badges: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  badges_below: { marginTop: 4 },
  badge: { height: 24, justifyContent: 'center', paddingHorizontal: 8, borderRadius: 4 },
  badge_icon: { width: 24, alignItems: 'center', paddingHorizontal: 0 },
  badge_text: { fontFamily: FontFamily.regular, fontSize: 12, color: colors.textOnDark },
  mark: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: 20 },
  // One line, in columns that stand exactly below each other.
  wide: { height: 60 },
  wide_name: { flex: 3, marginLeft: 12 },
  wide_text: { flex: 2, marginTop: 0 },
  wide_badges: { flex: 3, minWidth: 160 },
  wide_status: { flex: 3, minWidth: 136 },
  wide_amount: { width: 104, fontSize: 18, textAlign: 'right' },
});

interface DemoOrderRowProps {
  order: DemoOrder;
  onPress: (order: DemoOrder) => void;
}

/** Stands in the gallery for the rows of a table: a card on phones, one line of columns on sideways tablets. */
class DemoOrderRow extends RowComponent<DemoOrderRowProps> {
  getSize() {
    return isTabletHorizontal() ? 60 : 112;
  }

  renderBadges() {
    const { type, source } = this.props.order;
    const kind = getOrderTypeAttributes(type);
    const channel = source && getSourceEntityAttributes(source, { pos: true });
    return (
      <View style={[this.styles.badges, !this.wide && this.styles.badges_below]}>
        <View style={[this.styles.badge, this.styles.badge_icon, { backgroundColor: kind.color }]}>
          <Icon name={kind.icon} size={18} color={this.colors.textOnDark} />
        </View>
        {channel && (
          <View style={[this.styles.badge, { backgroundColor: channel.color }]}>
            <Text style={this.styles.badge_text}>{channel.text}</Text>
          </View>
        )}
      </View>
    );
  }

  renderNormal({ id, customer, content, amount, status }: DemoOrder) {
    const state = getOrderStatusAttributes(status);
    return (
      <>
        <AvatarComponent size={64} initials={getInitialsFromName(customer)} />
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {customer}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {content}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            Order {id} · <Text style={this.styles.amount}>{formatAmount('usd', amount)}</Text>
          </Text>
          {this.renderBadges()}
        </View>
        <View style={[this.styles.mark, { backgroundColor: state.color }]} role="img" aria-label={state.text}>
          <Icon name={state.icon} size={20} color={this.colors.textOnDark} />
        </View>
      </>
    );
  }

  renderWide({ id, customer, content, amount, status }: DemoOrder) {
    const state = getOrderStatusAttributes(status);
    return (
      <>
        <AvatarComponent size={32} initials={getInitialsFromName(customer)} />
        <Text style={[this.styles.name, this.styles.wide_name]} numberOfLines={1}>
          {customer}
        </Text>
        <Text style={[this.styles.text, this.styles.wide_text]} numberOfLines={1}>
          Order {id}
        </Text>
        <Text style={[this.styles.text, this.styles.wide_text]} numberOfLines={1}>
          {content}
        </Text>
        <View style={this.styles.wide_badges}>{this.renderBadges()}</View>
        <StatusBadge text={state.text} color={state.color} style={this.styles.wide_status} />
        <Text style={[this.styles.amount, this.styles.wide_amount]} numberOfLines={1}>
          {formatAmount('usd', amount)}
        </Text>
      </>
    );
  }

  override render() {
    const { order, onPress } = this.props;
    return (
      <Touchable style={[this.styles.container, this.wide && this.styles.wide]} onPress={() => onPress(order)}>
        {this.wide ? this.renderWide(order) : this.renderNormal(order)}
      </Touchable>
    );
  }
}

export default withAppearance(DemoOrderRow, styles);
