import { Text, View } from 'react-native';
import UserSmallSimpleComponent from '@/features/accounts/UserSmallSimpleComponent';
import { getPrettyDateForOrder } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import OrderMiniFrame, { type MiniLineProps } from './OrderMiniFrame';
import OrderProductSimpleComponent from './OrderProductSimpleComponent';

const texts = textsOf(orderRecords);

interface ServiceMiniProps extends MiniLineProps<Service> {
  service: Service;
  /** Lets people choose who does it. */
  handleOnPressAssign?: (service: Service) => void;
}

const HEIGHT = 65;
/** More for whoever does it. */
const PERSON = 25;

const styles = (colors: Palette) => ({
  time: { paddingHorizontal: 24, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  person: { paddingHorizontal: 24, paddingBottom: 8 },
});

/** One appointment where an order is only looked at, or put together by its customer. */
class OrderServiceMiniComponent extends RowComponent<ServiceMiniProps> {
  getSize() {
    const { service, handleOnPressAssign } = this.props;
    return service.professionalUser || handleOnPressAssign ? HEIGHT + PERSON : HEIGHT;
  }

  handleOnPressAssign = () => this.props.handleOnPressAssign?.(this.props.service);

  private renderPerson() {
    const { service, handleOnPressAssign, testIDPrefix } = this.props;
    if (service.professionalUser) return <UserSmallSimpleComponent user={service.professionalUser} />;
    return (
      handleOnPressAssign && (
        <OrderActionButtonComponent
          title={texts.order_professional}
          icon="account-plus-outline"
          onPress={this.handleOnPressAssign}
          testID={testIDPrefix && `${testIDPrefix}-assign`}
        />
      )
    );
  }

  override render() {
    const { service, handleOnPressAssign, onPress, onEdit, onDelete, ...frame } = this.props;
    const { serviceItems, currency, status } = service;
    const reservationDate = service.getReservationDate();
    return (
      <OrderMiniFrame
        {...frame}
        minHeight={heightOfRow(this)}
        canceled={status === ServiceStatus.CANCELED}
        onPress={onPress && (() => onPress(service))}
        onEdit={onEdit && (() => onEdit(service))}
        onDelete={onDelete && (() => onDelete(service))}
      >
        {serviceItems?.map((item, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a new line has nothing yet by which to tell it
          <OrderProductSimpleComponent key={place} line={item} currency={currency} />
        ))}
        {reservationDate && (
          <Text style={this.styles.time}>
            {[
              [getPrettyDateForOrder(reservationDate), service.getTimespan()].filter(Boolean).join(', '),
              service.relatedPersonCustomer?.getFullName(),
            ]
              .filter(Boolean)
              .join(' · ')}
          </Text>
        )}
        <View style={this.styles.person}>{this.renderPerson()}</View>
      </OrderMiniFrame>
    );
  }
}

export default withAppearance(OrderServiceMiniComponent, styles);
