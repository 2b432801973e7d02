/*
 * Draws one order as a column with a head, a scrolling middle and a foot that stays in place. It
 * keeps no state of its own: what it shows is read from the order prop, and each press hands that
 * same order back through a callback. Editing, the menu and the buttons of the foot need canAct,
 * while the closing words of a canceled or paid order are shown to everybody. The foot pairs the
 * amount with the next step, which renderNext picks by the first rule that fits.
 */
import { ScrollView, Text, View } from 'react-native';
import { countLines } from '@/features/orders/countLines';
import OrderProductMiniComponent from '@/features/orders/OrderProductMiniComponent';
import OrderServiceMiniComponent from '@/features/orders/OrderServiceMiniComponent';
import OrderTotalsComponent from '@/features/orders/OrderTotalsComponent';
import OrderTypeSourceBadgeComponent from '@/features/orders/OrderTypeSourceBadgeComponent';
import { canCompleteAtTable } from '@/features/orders/orderRules';
import { underWhite } from '@/foundation/format/colors';
import { formatDateHour, formatOrderDate } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { toAmount } from '@/models/amounts';
import { type Order, OrderStatus, SourceEntity } from '@/models/orders/Order';
import { refundedOf } from '@/models/orders/orderRefunds';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(orderTexts, orderRecords);

/**
 * The element type allows null so that includes accepts a sourceEntity that may be null; a null
 * source is not in the list and so does not count as staff.
 */
const STAFF: readonly (string | null)[] = [SourceEntity.MANAGER, SourceEntity.CASHIER, SourceEntity.PROFESSIONAL];
const isByStaff = ({ sourceEntity }: Order) => STAFF.includes(sourceEntity);

interface ColumnProps {
  order: Order;
  /** Whether this person may change it. */
  canAct: boolean;
  onEdit: (order: Order) => void;
  onMenu: (order: Order) => void;
  onAccept: (order: Order) => void;
  onDecline: (order: Order) => void;
  onComplete: (order: Order) => void;
  onCollect: (order: Order) => void;
}

/**
 * The next block keeps a height of 56 even when renderNext returns null, so the foot of a column
 * without a step does not shrink beside its neighbours.
 */
const styles = (colors: Palette) => ({
  page: { flex: 1, backgroundColor: colors.secondaryContent },
  head: { minHeight: 72, flexDirection: 'row', alignItems: 'center', paddingLeft: 24, paddingRight: 14 },
  mark: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: 20 },
  titles: { flex: 1, marginLeft: 12 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  about: { gap: 12, paddingHorizontal: 24, paddingBottom: 16 },
  facts: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  guest: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  lines: { paddingHorizontal: 24, paddingTop: 12 },
  divider: { height: 1, marginLeft: 24, backgroundColor: colors.borderContent },
  foot: {
    gap: 8,
    paddingHorizontal: 24,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  total: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  next: { minHeight: 56, justifyContent: 'center' },
  both: { flexDirection: 'row', gap: 12 },
  paid: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});

/** One order of a party: what it holds, what it comes to, and the step that it needs next. */
class OrderColumn extends BaseComponent<ColumnProps> {
  /**
   * Editing needs both canAct and isEditable(). The menu needs an id instead, so an order that has
   * none yet shows no menu button.
   */
  private renderHead() {
    const { order, canAct, onEdit, onMenu } = this.props;
    const { text, icon, color } = order.getStatusAttributes();
    return (
      <View style={this.styles.head}>
        <View style={[this.styles.mark, { backgroundColor: underWhite(color) }]}>
          <Icon name={icon} size={20} color={this.colors.textOnDark} />
        </View>
        <View style={this.styles.titles}>
          <Text style={this.styles.title} numberOfLines={1} accessibilityRole="header">
            {texts.word_order} {formatOrderDisplayLabel(order)}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {text}
          </Text>
        </View>
        {canAct && order.isEditable() && (
          <IconButton
            icon="pencil-outline"
            label={texts.word_edit}
            accent
            onPress={() => onEdit(order)}
            testID="table-order-edit"
          />
        )}
        {canAct && !!order.id && (
          <IconButton
            icon="dots-horizontal"
            label={texts.word_more}
            onPress={() => onMenu(order)}
            testID="table-order-menu"
          />
        )}
      </View>
    );
  }

  private renderAbout() {
    const { order } = this.props;
    const { createdAt, type, sourceEntity } = order;
    // A requestCustomer decides alone: if it is the default one, no name is shown, even when a
    // requestUser is set. Only without a requestCustomer does the requestUser count.
    const isNamed = order.requestCustomer ? !order.requestCustomer.default : !!order.requestUser;
    return (
      <View style={this.styles.about}>
        <View style={this.styles.facts}>
          <OrderTypeSourceBadgeComponent type={type} source={isByStaff(order) ? null : sourceEntity} pos mode="large" />
          {createdAt && (
            <Text style={this.styles.text} numberOfLines={1}>
              {formatOrderDate(inShop(createdAt))} · {formatDateHour(inShop(createdAt))}
            </Text>
          )}
        </View>
        {isNamed && (
          <Text style={this.styles.guest} numberOfLines={1}>
            {order.getCustomerName()}
          </Text>
        )}
      </View>
    );
  }

  /**
   * Missing services or products simply give no rows. A product without an id is keyed by its
   * orderReference, so its row keeps its identity between renders.
   */
  private renderLines() {
    const { order } = this.props;
    const { services, products, currency } = order;
    return (
      <>
        <View style={[this.styles.facts, this.styles.lines]}>
          <Text style={this.styles.text}>{texts.order_details}</Text>
          <Text style={this.styles.text}>{countLines(order)}</Text>
        </View>
        {services?.map(service => (
          <OrderServiceMiniComponent key={`service ${service.id}`} service={service} smallSeparator />
        ))}
        {products?.map(product => (
          <OrderProductMiniComponent
            key={`product ${product.id ?? product.orderReference}`}
            product={product}
            currency={currency}
            smallSeparator
            priceIncludesModifiers
            testIDPrefix="table-order"
          />
        ))}
      </>
    );
  }

  /**
   * The rules are tried from top to bottom and the first that fits wins, so their order matters.
   * An order that waits for approval offers decline and accept before anything else, but only with
   * canAct; without it the later rules are tried.
   */
  private renderNext() {
    const { order, canAct, onAccept, onDecline, onComplete, onCollect } = this.props;
    if (canAct && order.isPendingApproval())
      return (
        <View style={this.styles.both}>
          <ButtonComponent
            title={texts.order_decline}
            inverse
            onPress={() => onDecline(order)}
            style={this.theme.flex_1}
            testID="table-order-decline"
          />
          <ButtonComponent
            title={texts.order_accept}
            buttonStyle={this.theme.background_positive}
            onPress={() => onAccept(order)}
            style={this.theme.flex_1}
            testID="table-order-accept"
          />
        </View>
      );
    // Stands before the rules for completing and collecting, so a canceled order offers neither,
    // whatever needPayment() says.
    if (order.orderStatus === OrderStatus.CANCELED) return this.renderEnd('close-circle', texts.order_status_canceled);
    // Both conditions are needed: an order that is completed but not paid passes on and can still
    // reach the collect button below.
    if (order.orderStatus === OrderStatus.COMPLETED && order.isPaid())
      return this.renderEnd('check-circle', `${texts.order_fully_paid} ${order.getPrettyAmount()}`);
    // Completing goes before collecting. If the order still needs payment, the title announces
    // both, and whoever handles onComplete has to see to the payment.
    if (canAct && canCompleteAtTable(order))
      return (
        <ButtonComponent
          title={order.needPayment() ? texts.order_complete_and_pay : texts.order_service_complete}
          inverse
          onPress={() => onComplete(order)}
          testID="table-order-complete"
        />
      );
    // Reached when the order cannot be completed at the table, for instance because that has
    // already happened, and money is still due.
    if (canAct && order.needPayment())
      return (
        <ButtonComponent
          title={texts.order_collect_title}
          buttonStyle={this.theme.background_positive}
          onPress={() => onCollect(order)}
          testID="table-order-collect"
        />
      );
    return null;
  }

  /**
   * The icon also picks the colour: check-circle is drawn in the positive colour, and any other
   * name in the secondary one. A new positive ending needs that same icon or a change here.
   */
  private renderEnd = (icon: string, text: string) => (
    <View style={this.styles.paid}>
      <Icon name={icon} color={icon === 'check-circle' ? this.colors.positive : this.colors.iconSecondary} />
      <Text style={this.styles.guest}>{text}</Text>
    </View>
  );

  override render() {
    const { order } = this.props;
    const { currency, subtotal, discount, tax, tip, total, taxDetails } = order;
    // Only an amount above zero is passed on as paid; with 0 the totals receive undefined. The
    // totals also hide their own total, because the foot shows it: the rest with its label if
    // getPrettyRest() gives one, otherwise the full total.
    const paid = toAmount(order.paid);
    return (
      <View style={this.styles.page} testID="table-order">
        {this.renderHead()}
        <ScrollView style={this.theme.flex_1}>
          {this.renderAbout()}
          <View style={this.styles.divider} />
          {this.renderLines()}
          <View style={this.styles.divider} />
          <OrderTotalsComponent
            {...{ currency, subtotal, discount, tax, tip, total, taxDetails }}
            paid={paid > 0 ? paid : undefined}
            refunded={refundedOf(order)}
            overpaid={order.overpaid}
            hidesTotal
          />
        </ScrollView>
        <View style={this.styles.foot}>
          <View style={this.styles.facts}>
            <Text style={this.styles.guest}>
              {order.getPrettyRest() ? texts.order_total_remaining : texts.word_total}
            </Text>
            <Text style={this.styles.total} testID="table-order-total">
              {order.getPrettyRest() ?? formatAmount(currency, toAmount(total))}
            </Text>
          </View>
          <View style={this.styles.next}>{this.renderNext()}</View>
        </View>
      </View>
    );
  }
}

export default withAppearance(OrderColumn, styles);
