/*
 * Turns a service, partly with its order or a location, into the titled sections of an
 * appointment's page. Nothing here loads or changes data: the sections work out their texts at
 * each render and report presses to the caller. The caller also decides what may be done, since an
 * option without its handler is not drawn. The times in the summary, the progress and the
 * durations pass through service.shownThere before they are formatted.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import OrderTransactionCellComponent from '@/features/payments/OrderTransactionCellComponent';
import { getServiceStatusAttributes } from '@/foundation/captions/orderAttributes';
import {
  formatDateHour,
  formatOrderDateWithHour,
  getPrettyDateForTitle,
  getPrettyDuration,
} from '@/foundation/format/dates';
import { formatOrderDisplayLabel, getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { type Order, PaymentAcceptType } from '@/models/orders/Order';
import { type Service, ServicePaymentStatus, ServiceStatus, ServiceType } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import type { Transaction } from '@/models/payments/Transaction';
import { formatDistance } from '@/models/places/distance';
import type { Location } from '@/models/places/Location';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import FactRow from '@/ui/lists/FactRow';
import HistoryList from '@/ui/lists/HistoryList';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import PersonRow from '@/ui/lists/PersonRow';
import CountdownComponent from '@/ui/parts/CountdownComponent';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';
import ServiceItemSimpleComponent from '../ServiceItemSimpleComponent';

const texts = textsOf(orderRecords, serviceRecords);

// The parts of an appointment's page. A part without anything to show takes no room.

interface ServiceProps {
  service: Service;
}

const styles = (colors: Palette) => ({
  container: { gap: 8, paddingHorizontal: 24, paddingVertical: 16 },
  name: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  time: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
});

interface SummaryProps extends ServiceProps {
  /** Its time has come while somebody looks. */
  onDue: () => void;
}

class Summary extends BasePureComponent<SummaryProps> {
  override render() {
    const { service, onDue } = this.props;
    // The countdown gets this moment unchanged, while the heading shows begin after shownThere:
    // one counts towards a point in time, the other is read as a clock. The moment is also the
    // countdown's key, so an appointment that is moved gets a new countdown instead of one that
    // goes on towards the old time.
    const start = service.reservationDate;
    const begin = service.getBeginingDate();
    const status = service.getStatusAttributes();
    return (
      <View style={this.styles.container} testID="service-detail-summary">
        <Text style={this.styles.name} accessibilityRole="header">
          {service.getDisplayName()}
        </Text>
        <StatusBadge text={status.text} color={status.color} />
        <View>
          <Text style={this.styles.time}>{getPrettyDateForTitle(begin && service.shownThere(begin))}</Text>
          <Text style={this.styles.text}>{`${service.getTimespan()} (${service.getDuration()})`}</Text>
        </View>
        {start && service.needCountDown() && (
          <CountdownComponent key={start.getTime()} title={texts.service_starts_in} toDate={start} onEnd={onDue} />
        )}
      </View>
    );
  }
}
/**
 * Gives the class its theme and styles. The exported section around it is a plain function and has
 * none.
 */
const SummaryCard = withAppearance(Summary, styles);

export const SummarySection = (props: SummaryProps) => (
  <Section>
    <SummaryCard {...props} />
  </Section>
);

interface PeopleProps extends ServiceProps {
  /** She who has booked it looks: her own name and number say nothing to her. */
  isOwn: boolean;
  /**
   * Left out, the row still shows the professional but gets nothing to do on a press.
   */
  onPressProfessional?: () => void;
  onPressCustomer?: () => void;
  /**
   * Serves both sides: it stands under the professional when she looks at her own booking, and
   * under the customer otherwise.
   */
  onPressMessage?: () => void;
  /** She stands in the shop. */
  onPressArrived?: () => void;
  /** Says how it was with her. */
  onPressRate?: () => void;
  /** Books the same for her once more. */
  onPressAgain?: () => void;
  /** How to reach the customer. */
  contact: ReactNode;
}

/** What can be done with somebody, for whoever may do it. */
const option = (icon: string, title: string, testID: string, onPress?: () => void) =>
  onPress && <OptionRowComponent icon={icon} title={title} onPress={onPress} testID={testID} />;

/**
 * Draws up to two sections, the professional's and the customer's. Whoever looks at her own
 * booking finds arrival and message under the professional; anybody else finds them under the
 * customer, with rating and booking again. If the section in question is not drawn, because there
 * is no professional or no customer name, its options are gone as well.
 */
export const PeopleSections = (props: PeopleProps) => {
  const { service, onPressProfessional, onPressCustomer, onPressMessage, onPressArrived } = props;
  const { onPressRate, onPressAgain, contact, isOwn } = props;
  const { professionalUser, requestUser } = service;
  // Turned into a boolean before it decides below: an empty name would otherwise be rendered
  // itself, and React Native refuses bare text outside a Text.
  const name = service.getCustomerName();
  const checkIn = isOwn ? texts.service_check_in_own : texts.service_check_in;
  // Made once for both sections, of which isOwn picks one. Without a handler this is undefined,
  // which React does not draw.
  const message = option('message-outline', texts.service_send_message, 'service-detail-message', onPressMessage);
  const arrived = option('account-check-outline', checkIn, 'service-detail-arrived', onPressArrived);
  return (
    <>
      {professionalUser && (
        <Section title={texts.order_professional}>
          <PersonRow
            name={professionalUser.getFullName()}
            picture={professionalUser.getImage()}
            initials={professionalUser.getInitials()}
            onPress={onPressProfessional}
            testID="service-detail-professional"
          />
          {isOwn && arrived}
          {isOwn && message}
        </Section>
      )}
      {!!name && !isOwn && (
        <Section title={texts.word_customer}>
          <PersonRow
            name={name}
            picture={(service.getCustomer() ?? requestUser)?.getImage()}
            initials={getInitialsFromName(name)}
            onPress={onPressCustomer}
            testID="service-detail-customer"
          />
          {contact}
          {arrived}
          {option('star-outline', texts.service_rate, 'service-detail-rate', onPressRate)}
          {option('calendar-plus', texts.service_again, 'service-detail-again', onPressAgain)}
          {message}
        </Section>
      )}
    </>
  );
};

/**
 * The steps that are shown as under way; a status without an entry has no section. The titles are
 * functions, so the words are read at render and not when the module is loaded.
 */
const underWay: Partial<Record<ServiceStatus, { title: () => string; icon: string }>> = {
  [ServiceStatus.ON_THE_WAY]: { title: () => texts.service_on_the_way, icon: 'car-outline' },
  [ServiceStatus.IN_PROGRESS]: { title: () => texts.service_started, icon: 'progress-wrench' },
};

export const ProgressSection = ({ service }: ServiceProps) => {
  // A service without a status ends here as well, which is why the status can be taken as present
  // below.
  const step = service.status && underWay[service.status];
  if (!step) return null;
  const date = service.getStatusChangeDate(service.status!);
  // If no change to this status is recorded, the formatter is handed the missing date and has to
  // cope with it.
  const since = formatDateHour(date && service.shownThere(date));
  return (
    <Section title={step.title()}>
      <OptionRowComponent icon={step.icon} title={fillText(texts.service_since, { value: since })} />
    </Section>
  );
};

/**
 * Shows where the appointment takes place and a second row that opens the map. The location is the
 * point the distance is measured from; while it is null, the address stands alone.
 */
export const AddressSection = (props: ServiceProps & { location: Location | null; onPress: () => void }) => {
  const { service, location, onPress } = props;
  const { address, type } = service;
  // Without an address the map row goes too, as there would be nothing to open.
  if (!address) return null;
  // Any type other than LOCAL, a missing one included, is shown as a visit on site.
  const isLocal = type === ServiceType.LOCAL;
  const distance = location && address.distanceFromLocation(location.latitude, location.longitude);
  // Empty parts drop out together with their dot. That includes a distance of 0, which counts as
  // empty: somebody at the very spot sees the address alone.
  const subtitle = [address.getSanitizedText(), distance && formatDistance(distance)].filter(Boolean).join(' · ');
  return (
    <Section title={texts.service_where}>
      <OptionRowComponent
        icon={isLocal ? 'storefront-outline' : 'car-outline'}
        title={isLocal ? texts.service_type_local : texts.service_type_onsite}
        subtitle={subtitle}
      />
      <OptionRowComponent
        icon="map-marker"
        title={texts.service_open_map}
        onPress={onPress}
        testID="service-detail-map"
      />
    </Section>
  );
};

interface PaymentProps extends ServiceProps {
  /**
   * May be null: payment then goes by the service's own status, way and amount, and no
   * transactions are listed.
   */
  order: Order | null;
  onPressTransaction?: (transaction: Transaction) => void;
  /**
   * Decides whether the order's row is there at all. The order itself may still be null then, and
   * the row has no subtitle.
   */
  onPressOrder?: () => void;
}

/**
 * Completed and failed have words of their own; any other status, and none at all, reads as
 * pending.
 */
const paymentText = (status: string | null | undefined) =>
  status === ServicePaymentStatus.COMPLETED
    ? texts.service_paid
    : status === ServicePaymentStatus.FAILED
      ? texts.service_payment_failed
      : texts.service_payment_pending;

export const PaymentSection = ({ service, order, onPressTransaction, onPressOrder }: PaymentProps) => {
  // The order's way of payment goes before the service's. For the payment status below it is the
  // other way round: the service is asked first.
  const way = order?.paymentAcceptType ?? service.paymentAcceptType;
  // A cancelled service loses its amount and way of payment but keeps transactions, number and
  // order, so that what was paid can still be found. The amount is the order's open rest while it
  // needs payment, else the price of the service: with 30 of 50 still open it shows the 30, and
  // once all is paid it shows the service's amount.
  return (
    <Section title={texts.service_payment}>
      {service.status !== ServiceStatus.CANCELED && (
        <>
          <FactRow
            label={paymentText(service.paymentStatus ?? order?.paymentStatus)}
            value={(order?.needPayment() && order.getPrettyRest()) || service.getAmount()}
            strong
            testID="service-detail-amount"
          />
          <FactRow
            label={texts.service_payment_way}
            value={way === PaymentAcceptType.ONLINE ? texts.service_pay_online : texts.service_pay_present}
          />
        </>
      )}
      {order?.transactions?.map(transaction => (
        <OrderTransactionCellComponent
          key={transaction.id}
          transaction={transaction}
          onPress={onPressTransaction}
          testID="service-detail-payment"
        />
      ))}
      <FactRow label={texts.service_service_id} value={String(service.id ?? '')} />
      {onPressOrder && (
        <OptionRowComponent
          icon="receipt-text-outline"
          title={texts.service_show_order}
          subtitle={order ? formatOrderDisplayLabel(order) : undefined}
          onPress={onPressOrder}
          testID="service-detail-order"
        />
      )}
    </Section>
  );
};

interface ItemsProps extends ServiceProps {
  onPressAdd?: () => void;
  /**
   * Goes to the item rows as their press, and so gets the item that was pressed. Left out, the
   * rows are handed no action.
   */
  onPressRemove?: (item: ServiceItem) => void;
}

/**
 * Unlike its neighbours, this section is drawn even without items: the title then stands alone and
 * can still offer to add one.
 */
export const ItemsSection = ({ service, onPressAdd, onPressRemove }: ItemsProps) => (
  <Section title={texts.service_items} onPress={onPressAdd} testID="service-detail-add-item">
    {service.serviceItems?.map(item => (
      <ServiceItemSimpleComponent
        key={item.id}
        serviceItem={item}
        onPress={onPressRemove}
        label={texts.word_remove}
        testID="service-detail-remove-item"
      />
    ))}
  </Section>
);

/** What was planned beside what it took. */
export const DurationSection = ({ service }: ServiceProps) => {
  // When the work really began and ended, not what was reserved; either can be missing.
  const { startAt, endAt } = service;
  // Pairs of label and value, of which those with an empty value are dropped below. The labels
  // serve as keys, so no two may be the same. The real duration needs both ends: for a service
  // begun but not ended it is an empty text, and its row is left out.
  const facts: [string, string][] = [
    [texts.service_expected_duration, getPrettyDuration(service.getServiceItemsDurationMinutes())],
    [texts.service_actual_start, formatOrderDateWithHour(startAt && service.shownThere(startAt))],
    [texts.service_actual_end, formatOrderDateWithHour(endAt && service.shownThere(endAt))],
    [texts.service_actual_duration, startAt && endAt ? service.getDuration() : ''],
  ];
  // Drawn in any case: if no value is left, the title remains without rows.
  return (
    <Section title={texts.service_duration_title}>
      {facts
        .filter(([, value]) => value)
        .map(([label, value]) => (
          <FactRow key={label} label={label} value={value} />
        ))}
    </Section>
  );
};

/**
 * A choice with null instead of a plain "and": a length of 0 would otherwise be rendered as a bare
 * number. In the entries, createdAt and reason follow the spread attributes and would win over any
 * of the same name.
 */
export const HistorySection = ({ service }: ServiceProps) =>
  service.serviceStatusChanges?.length ? (
    <Section title={texts.service_status_history}>
      <HistoryList
        entries={service.serviceStatusChanges.map(change => ({
          ...getServiceStatusAttributes(change.status),
          createdAt: change.createdAt,
          reason: change.getReasonDescription(),
        }))}
      />
    </Section>
  ) : null;
