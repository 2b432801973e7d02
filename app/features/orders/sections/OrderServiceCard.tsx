/*
 * Draws one appointment of an order as a card. The head has date, time span, status and an
 * optional menu, and below it come the booked items, the people and an optional next step. The
 * card decides nothing about what can be done: the caller passes the menu and the step in as ready
 * elements, and the rest is read from the service.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import UserSmallSimpleComponent from '@/features/accounts/UserSmallSimpleComponent';
import CustomerSmallSimpleComponent from '@/features/customers/CustomerSmallSimpleComponent';
import { getPrettyDateForOrder } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { User } from '@/models/accounts/User';
import type { Service } from '@/models/orders/Service';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { isLiteFocus } from '@/ui/base/LitePalette';
import LabelComponent from '@/ui/parts/LabelComponent';
import StatusBadge from '@/ui/parts/StatusBadge';
import OrderProductSimpleComponent from '../OrderProductSimpleComponent';

const texts = textsOf(orderRecords);

/**
 * Only the service and the requesting user have to be passed, and the user may be null. Without
 * menu or children the card merely informs.
 */
interface ServiceCardProps {
  service: Service;
  /** Who asked for it, where no customer is named. */
  requestUser: User | null;
  /** Beside the state: its menu. */
  menu?: ReactNode;
  /** Below it: the next step. */
  children?: ReactNode;
}

/**
 * The head keeps a height of 44 also without a menu, and a menu gets a smaller margin on the
 * right.
 */
const styles = (colors: Palette) => ({
  container: { paddingVertical: 12 },
  head: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  head_menu: { paddingRight: 12 },
  when: { flex: 1 },
  date: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  time: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  people: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 24, paddingHorizontal: 24 },
  person: { flexGrow: 1, flexBasis: 200 },
  step: { paddingHorizontal: 24, paddingTop: 12 },
});

/** One appointment of an order: when, what, by whom and for whom. */
class OrderServiceCard extends BasePureComponent<ServiceCardProps> {
  /**
   * Puts a label over a row, for the professional and the customer alike. Two of them share a line
   * where 200 points each fit, and wrap otherwise.
   */
  renderPerson(label: string, row: ReactNode) {
    return (
      <View style={this.styles.person}>
        <LabelComponent label={label} lite={isLiteFocus()} />
        {row}
      </View>
    );
  }

  override render() {
    const { service, requestUser, menu, children } = this.props;
    // The currency is the service's own, and the items below are priced in it.
    const { professionalUser, serviceItems, currency } = service;
    const status = service.getStatusAttributes();
    // A customer named on the service comes first. The user who made the request stands in only
    // when there is none, and with neither that place stays empty.
    const customer = service.getCustomer();
    // A status without text draws no badge, and the padding around the next step is left out when
    // there are no children.
    return (
      <View style={this.styles.container} testID="order-service">
        <View style={[this.styles.head, !!menu && this.styles.head_menu]}>
          <View style={this.styles.when}>
            <Text style={this.styles.date}>{getPrettyDateForOrder(service.getReservationDate())}</Text>
            <Text style={this.styles.time}>{service.getTimespan()}</Text>
          </View>
          {!!status.text && <StatusBadge text={status.text} color={status.color} />}
          {menu}
        </View>
        {serviceItems?.map(item => (
          <OrderProductSimpleComponent key={item.id} line={item} currency={currency} />
        ))}
        <View style={this.styles.people}>
          {professionalUser &&
            this.renderPerson(texts.order_professional, <UserSmallSimpleComponent user={professionalUser} />)}
          {customer
            ? this.renderPerson(texts.order_who, <CustomerSmallSimpleComponent customer={customer} />)
            : requestUser && this.renderPerson(texts.order_who, <UserSmallSimpleComponent user={requestUser} />)}
        </View>
        {children && <View style={this.styles.step}>{children}</View>}
      </View>
    );
  }
}

export default withAppearance(OrderServiceCard, styles);
