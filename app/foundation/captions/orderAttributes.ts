/*
 * Gives order types, order sources and the statuses of orders and appointments their caption,
 * colour and icon. Tables answer for single values, while the filter functions first handle the
 * case of nothing chosen, which has a caption of its own, and then pass the value on to the same
 * tables. Rows used in more than one place are constants, so that an order and its appointment, or
 * a source and its filter, look alike.
 */
import { order } from '@/foundation/texts/orders/order';
import { service } from '@/foundation/texts/services/service';
import { ExtraOrderStatus, OrderStatus, SOURCE_ENTITY_POS_FILTER, SourceEntity } from '@/models/orders/Order';
import { ServiceStatus } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import { captionsOf, type Value } from './displayAttributes';

/**
 * Both families are needed even for orders, as the shared status rows use service captions.
 */
const { attributes, describe } = captionsOf(order, service);

// Types ------------------------------------------------------------------------------------------------------

const local = ['order_type_local', 'indigo', 'storefront-outline', 'textOnDark'] as const;
/**
 * An order with a null or unlisted type shows as local.
 */
export const getOrderTypeAttributes = attributes(
  () => ({
    [OrderType.QUICK_ORDER]: ['order_type_quick_order', 'amber', 'flash-outline', 'textOnDark'],
    [OrderType.DINE_IN]: ['order_type_dine_in', 'lilac', 'silverware-fork-knife', 'textOnDark'],
    [OrderType.TAKE_OUT]: ['order_type_take_out', 'rose', 'bag-personal-outline', 'textOnDark'],
    [OrderType.DELIVERY]: ['order_type_delivery', 'crimson', 'truck-delivery-outline', 'textOnDark'],
    [OrderType.ON_SITE]: ['order_type_on_site', 'sky', 'account-hard-hat', 'textOnDark'],
  }),
  local,
);

/**
 * With no type the filter reads as all types, or as nothing selected if the option is exactly
 * true. An unlisted type is still a type and gets the local look.
 */
export const getOrderTypeFilterAttributes = (type?: Value, options?: { useNoSelectedLabel?: boolean }) => {
  if (type != null) return getOrderTypeAttributes(type);
  const text = options?.useNoSelectedLabel === true ? 'order_filter_no_selected' : 'order_filter_all_types';
  return describe([text, 'primaryContent', 'format-list-bulleted-type', 'primaryText']);
};

// Sources ----------------------------------------------------------------------------------------------------

const pointOfSale = ['order_source_pos', 'channelSlate', 'cash-register', 'textOnDark'] as const;
/**
 * A source without a row has no caption, just a question mark icon, so callers may receive an
 * empty text.
 */
const sourceAttributes = attributes(
  () => ({
    [SourceEntity.MANAGER]: ['order_source_manager', 'channelSlate', 'shield-account-outline', 'textOnDark'],
    [SourceEntity.CASHIER]: ['order_source_cashier', 'channelSlate', 'cash-register', 'textOnDark'],
    [SourceEntity.PROFESSIONAL]: ['order_source_professional', 'channelSlate', 'account-tie-outline', 'textOnDark'],
    [SourceEntity.KIOSK]: ['order_source_kiosk', 'channelViolet', 'tablet-dashboard', 'textOnDark'],
    [SourceEntity.ECOMMERCE]: ['order_source_ecommerce', 'channelTeal', 'web', 'textOnDark'],
    [SourceEntity.ECOMMERCE_TABLE]: ['order_source_ecommerce_table', 'channelTeal', 'table-furniture', 'textOnDark'],
    [SourceEntity.UBER_EATS]: ['order_source_uber_eats', 'channelEmerald', 'moped', 'textOnDark'],
    [SourceEntity.SUBSCRIPTION]: ['order_source_subscription', 'aux01', 'autorenew', 'textOnDark'],
    [SourceEntity.CUSTOMER]: ['order_source_customer', 'channelTeal', 'account-outline', 'textOnDark'],
  }),
  [null, 'primaryContent', 'help-circle-outline', 'primaryText'],
);

interface SourceOptions {
  /** The three staff sources under the one name of the point of sale. */
  pos?: boolean;
}
/**
 * With pos set, a cashier's order reads as point of sale; without it, as cashier. A kiosk order is
 * the same either way, since it is not among the staff sources.
 */
export const getSourceEntityAttributes = (source: Value, options?: SourceOptions) => {
  // Widened to strings because includes would otherwise accept just members of the enumeration,
  // and source is any string.
  const staff = [SourceEntity.MANAGER, SourceEntity.CASHIER, SourceEntity.PROFESSIONAL] as string[];
  return options?.pos === true && source && staff.includes(source) ? describe(pointOfSale) : sourceAttributes(source);
};

/**
 * Null here means all sources, whereas getSourceEntityAttributes gives null the question mark
 * look. That is why the check comes before the call.
 */
export const getSourceEntityFilterAttributes = (source?: Value, options?: SourceOptions) => {
  if (source == null) return describe(['order_filter_all_sources', 'primaryContent', 'source-branch', 'primaryText']);
  // The filter value for the point of sale is handled apart and reads so whatever the options say;
  // other values follow the options.
  return source === SOURCE_ENTITY_POS_FILTER ? describe(pointOfSale) : getSourceEntityAttributes(source, options);
};

// Statuses, of appointments too ----------------------------------------------------------------------------------

const scheduled = ['thirdAccent', 'calendar-clock'] as const;
// An appointment shares these with its order.
const inProgress = ['service_progress', 'positive', 'progress-wrench'] as const;
/**
 * Whole rows, caption included, are shared by the two status tables below, so an edit shows in
 * both.
 */
const pendingPayment = ['service_pending_payment', 'aux03', 'hand-coin-outline'] as const;
const unanswered = ['service_unanswered', 'aux02', 'receipt'] as const;

/**
 * There is no fallback: null or an unlisted status gives empty text, colour and icon. Of the
 * scheduled look just colour and icon are spread in, because orders and appointments word that
 * status differently.
 */
export const getOrderStatusAttributes = attributes(() => ({
  [OrderStatus.REQUESTED]: ['order_status_requested', 'aux06', 'receipt'],
  [OrderStatus.IN_PROGRESS]: inProgress,
  [OrderStatus.COMPLETED]: ['order_status_completed', 'positiveDark', 'check'],
  [OrderStatus.CANCELED]: ['order_status_canceled', 'aux07', 'close'],
  [ExtraOrderStatus.SCHEDULED]: ['order_status_scheduled', ...scheduled],
  [ExtraOrderStatus.PENDING_PAYMENT]: pendingPayment,
  [ExtraOrderStatus.UNANSWERED]: unanswered,
  [ExtraOrderStatus.REFUNDED]: ['order_status_refunded', 'destructiveDark', 'arrow-left-top'],
  [ExtraOrderStatus.PARTLY_REFUNDED]: ['order_status_partly_refunded', 'destructiveDark', 'undo'],
}));

/**
 * Appointments also accept the two extra statuses for pending payment and unanswered, but not the
 * refunded ones, which would come out empty here.
 */
export const getServiceStatusAttributes = attributes(() => ({
  [ServiceStatus.REQUESTED]: ['service_requested', 'aux06', 'receipt'],
  [ServiceStatus.SCHEDULED]: ['service_scheduled', ...scheduled],
  [ServiceStatus.WAITING]: ['service_waiting', 'fourthAccent', 'timer-sand'],
  [ServiceStatus.ON_THE_WAY]: ['service_driving', 'aux05', 'car-arrow-right'],
  [ServiceStatus.IN_PROGRESS]: inProgress,
  [ServiceStatus.DELAYED]: ['service_delayed', 'destructiveDark', 'clock-alert-outline'],
  [ServiceStatus.ABSENT]: ['service_absent', 'aux02', 'account-clock-outline'],
  [ServiceStatus.COMPLETED]: ['service_completed', 'positiveDark', 'check'],
  [ServiceStatus.CANCELED]: ['service_canceled', 'aux07', 'close'],
  [ExtraOrderStatus.PENDING_PAYMENT]: pendingPayment,
  [ExtraOrderStatus.UNANSWERED]: unanswered,
}));
