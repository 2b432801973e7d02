import type { BankAccount } from '@/models/business/BankAccount';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import type { CostElement } from '@/models/catalog/CostElement';
import type { Item } from '@/models/catalog/Item';
import type { ItemAssignation } from '@/models/catalog/ItemAssignation';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import type { ItemModifier } from '@/models/catalog/ItemModifier';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import type { Tag } from '@/models/catalog/Tag';
import type { TemplateItem } from '@/models/catalog/TemplateItem';
import type { TemplateItemCategory } from '@/models/catalog/TemplateItemCategory';
import type { CreditProfile } from '@/models/customers/CreditProfile';
import type { Customer } from '@/models/customers/Customer';
import type { UserVehicle } from '@/models/customers/UserVehicle';
import type { Printer } from '@/models/devices/Printer';
import type { Expense } from '@/models/documents/Expense';
import type { Invoice } from '@/models/documents/Invoice';
import type { Quotation } from '@/models/documents/Quotation';
import type { Supplier } from '@/models/documents/Supplier';
import type { Inventory } from '@/models/inventory/Inventory';
import type { InventoryBin } from '@/models/inventory/InventoryBin';
import type { InventoryLot } from '@/models/inventory/InventoryLot';
import type { Warehouse } from '@/models/inventory/Warehouse';
import type { Loyalty } from '@/models/loyalty/Loyalty';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { Message } from '@/models/notifications/Message';
import type { Order } from '@/models/orders/Order';
import type { OrderRefund } from '@/models/orders/OrderRefund';
import type { Service } from '@/models/orders/Service';
import type { BankTransferInformation } from '@/models/payments/BankTransferInformation';
import type { CashReconciliation } from '@/models/payments/CashReconciliation';
import type { PaymentMethod } from '@/models/payments/PaymentMethod';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import type { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import type { Address } from '@/models/places/Address';
import type { WebPresence } from '@/models/presence/WebPresence';
import type { Coupon } from '@/models/prices/Coupon';
import type { Discount } from '@/models/prices/Discount';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import type { Subscription } from '@/models/subscriptions/Subscription';
import type { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import type { BusinessRole } from '@/models/team/BusinessRole';
import type { BusinessUser } from '@/models/team/BusinessUser';
import type { Shift } from '@/models/team/Shift';
import type { Camera } from '@/models/workstations/Camera';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import type { PartnerLink } from '@/shell/navigation/partnerLink';
import { error } from './logs/errors';
import type { Palette } from './palette';

export const EventAction = {
  CREATE: 'create',
  UPDATE: 'update',
  DELETE: 'delete',
  SUCCESS: 'success',
  ERROR: 'error',
} as const;
export type EventAction = (typeof EventAction)[keyof typeof EventAction];

/** A record was created, updated or deleted. */
type Change<Changed extends object = object> = { action: EventAction } & Changed;
/** The records of features that have no class yet. */
type Plain = Record<string, any>;

const carries = <Payload = undefined>() => undefined as Payload;

/** Every event with what it carries: one row fixes both. */
const events = {
  // the application and its session
  APPLICATION_OPENNED: carries(),
  APPLICATION_CLOSED: carries(),
  USER_LOGIN: carries(),
  USER_LOGOUT: carries(),
  USER_LOAD_SOFT: carries(),
  USER_SESSION_LOST: carries(),
  /** She was shown something that she may no longer do. */
  USER_RIGHT_REFUSED: carries(),
  /** On a slow line somebody went on with what the device knew. By now it knows better: this kept answer is another one. */
  KEPT_ANSWER_CHANGED: carries<string>(),
  LANGUAGE_CHANGED: carries(),
  APPEARANCE_CHANGED: carries<{ colors: Palette }>(),
  NAVIGATION_STATE_REFRESHED: carries(),
  NAVIGATION_STATE_CHANGED: carries<string>(),
  NAVIGATION_SCREEN_CHANGED: carries<{ screen: string }>(),
  MESSAGE: carries<Message>(),
  MESSAGE_ALERT: carries<Message>(),
  MESSAGE_COUNT: carries(),
  /** How far the shop has come with the tax office, where another device has taken a step. */
  LITE_STATUS_CHANGED: carries<{ activationStatus: string }>(),

  // people and businesses
  ADDRESS_CHANGED: carries<Change<{ address: Address }>>(),
  BANK_ACCOUNT_CHANGED: carries<Change<{ bankAccount: BankAccount }>>(),
  BANK_TRANSFER_INFORMATION_CHANGED: carries<Change<{ bankTransferInformation: BankTransferInformation }>>(),
  BUSINESS_CHANGED: carries<Change | undefined>(),
  BUSINESS_COMMISSION_CHANGED: carries<Change<Plain>>(),
  BUSINESS_IMAGE_CHANGED: carries(),
  BUSINESS_ROLE_CHANGED: carries<Change<{ businessRole: BusinessRole }>>(),
  BUSINESS_USER_CHANGED: carries<BusinessUser | undefined>(),
  EXTERNAL_PROVIDER_COMPLETION: carries(),
  GODADDY_ONBOARDING: carries(),
  PRESENCE_CHANGED: carries<Change<{ webPresence: WebPresence }>>(),
  PROFILE_CHANGED: carries(),
  REQUERIMENT_CHANGED: carries(),
  REVENUE_CENTER_CHANGED: carries<Change<{ revenueCenter: RevenueCenter }>>(),
  /** Without a record when it was a colleague who changed some hours. */
  SCHEDULE_ADJUSTMENT_CHANGED: carries<Change<{ scheduleAdjustment: Plain }> | undefined>(),
  SCHEDULE_CHANGED: carries<{ schedule: Plain }>(),
  SHIFT_CHANGED: carries<Change<{ shift: Shift }>>(),
  SHIFT_CLOCK_CHANGED: carries(),
  TAB_BAR_OPTION_CHANGED: carries(),
  /** What was chosen for the form below it, which saves it with the rest. */
  USER_BRAND_ADDRESS_CHANGED: carries<{ address: Address }>(),
  OWNER_ADDRESS_CHANGED: carries<{ address: Address }>(),
  USER_BRAND_CHANGED: carries<Change | undefined>(),
  USER_CHANGED: carries<Change | undefined>(),
  USER_IMAGE_CHANGED: carries(),
  USER_PROFESSIONAL_CAN_ADD_SERVICE_CHANGED: carries(),
  VEHICLE_CHANGED: carries<Change<{ userVehicle: UserVehicle }>>(),

  // the catalog
  CATALOG_MENU_CHANGED: carries<Change | undefined>(),
  CATEGORY_CHANGED: carries<Change<{ itemCategory?: ItemCategory }>>(),
  COST_ELEMENT_CHANGED: carries<Change<{ costElement: CostElement }>>(),
  COUPON_CHANGED: carries<Change<{ coupon: Coupon }>>(),
  DISCOUNT_CHANGED: carries<Change<{ discount: Discount }>>(),
  ITEM_ASSIGNATION_CHANGED: carries<{ itemAssignation: ItemAssignation }>(),
  ITEM_CHANGED: carries<Change<{ item: Item }>>(),
  ITEM_MODIFIER_CHANGED: carries<Change<{ itemModifier: ItemModifier }>>(),
  ITEM_MODIFIER_GROUP_CHANGED: carries<Change<{ itemModifierGroup: ItemModifierGroup }>>(),
  TAG_CHANGED: carries<Change<{ tag: Tag }>>(),
  TAX_CHANGED: carries<Change<{ tax: TaxSetting }>>(),
  TAX_RECEIPT_CERTIFICATE_UPDATED: carries(),
  TEMPLATE_CATEGORY_CHANGED: carries<Change<{ itemCategory: TemplateItemCategory }>>(),
  TEMPLATE_ITEM_CHANGED: carries<Change<{ item: TemplateItem }>>(),

  // inventory and expenses
  BIN_CHANGED: carries<Change<{ inventoryBin: InventoryBin }>>(),
  EXPENSE_CHANGED: carries<Expense>(),
  /** An account, what has moved there, or what somebody was paid. */
  FINANCIAL_CHANGED: carries(),
  INVENTORY_CHANGED: carries<Inventory>(),
  SUPPLIER_CHANGED: carries<Change<{ supplier: Supplier }>>(),
  LOT_CHANGED: carries<Change<{ inventoryLot: InventoryLot }>>(),
  WAREHOUSE_CHANGED: carries<Change<{ warehouse: Warehouse }>>(),

  // orders and appointments
  ORDER_CHANGED: carries<Order>(),
  /** A colleague has paid or called it off, and whoever is signed in sees it no longer. */
  ORDER_HIDDEN: carries<{ id: number }>(),
  ORDER_REFUND_CHANGED: carries<Change<{ orderRefund: OrderRefund }>>(),
  /** The customer that was chosen for the order, receipt, correction or membership in progress. */
  ORDER_CUSTOMER: carries<{ customer: Customer }>(),
  /** Chosen for an invoice or quotation. */
  INVOICE_CUSTOMER: carries<{ customer: Customer }>(),
  ORDER_TAX_RECEIPT_CUSTOMER: carries<{ customer: Customer }>(),
  ORDER_VERIFACTU_SUBSANACION_CUSTOMER: carries<{ customer: Customer }>(),
  SUBSCRIPTION_CUSTOMER: carries<{ customer: Customer }>(),
  /** The order that is being built or paid now, for the display that faces the customer. */
  ORDER_INTERACTION_CHANGED: carries<{ order: Order | null } | null | undefined>(),
  ORDER_SPLITTED: carries<Order>(),
  /** Lines changed: open sale screens ask for new totals. */
  ORDER_TOTAL: carries(),
  /** Somebody wants to deal with them now, though she had put them aside. */
  REFUSED_SALES_WANTED: carries(),
  LITE_CUSTOM_LINE: carries<Plain>(),
  SERVICE_CHANGED: carries<Service>(),
  /** With the stars that she has given just now. */
  SERVICE_RATING_CHANGED: carries<{ serviceId: number | null; value?: number }>(),
  SERVICE_RATING_REQUIRED: carries<{ service: Service }>(),

  // payments and devices
  BATCH_CHANGED: carries(),
  CASH_RECONCILIATION_CHANGED: carries<{ cashReconciliation: CashReconciliation }>(),
  CUSTOMER_DISPLAY_CHANGED: carries<{ action?: EventAction; customerDisplay: Plain }>(),
  MERCHANT_CHANGED: carries(),
  PAYMENT_DEVICE_CHANGED: carries<{ action?: EventAction; paymentDevice: Plain }>(),
  PAYMENT_METHOD_CHANGED: carries<Change<{ paymentMethod?: PaymentMethod }>>(),
  PENDING_PAYMENT_RECOVERY_REQUIRED: carries<{
    orderId?: number | null;
    invoiceId?: number | null;
    reference?: string | null;
  }>(),
  PRINTER_CHANGED: carries<Change<{ printer: Printer }>>(),
  PROXY_DEVICE_CHANGED: carries<Change<{ proxyDevice: Plain }>>(),
  SCANNER_RECEIVE_CHANGED: carries<{ code: string }>(),
  TAP_TO_PAY_CHANGED: carries<
    { action: typeof EventAction.SUCCESS; payload: Plain } | { action: typeof EventAction.ERROR; error: unknown }
  >(),
  TERMINAL_CHANGED: carries<Change<{ terminal: ProcessorTerminal }>>(),
  TIP_CHANGED: carries<{ tips?: Plain[]; tip?: Plain; draft?: boolean; cancelled?: boolean }>(),
  TRANSACTION_TENDER_TYPE_CUSTOM_CHANGED: carries<Change<{ tenderType: TransactionTenderTypeCustom }>>(),

  // customers, cards and memberships
  CODE_VERIFIER_CHANGED: carries<{
    mode?: string | number;
    platformCard?: PlatformCard;
    customerPlatformCard?: PlatformCard;
    subscriptionSubscriber?: SubscriptionSubscriber;
    /** Known by a phone number or a car. */
    customers?: Customer[];
    customToken?: string;
    partnerLink?: PartnerLink;
    code?: string;
    coupon?: Coupon;
  }>(),
  CREDIT_PROFILE_CHANGED: carries<Change<{ creditProfile: CreditProfile }>>(),
  CUSTOMER_CHANGED: carries<{ action?: EventAction; customer: Customer }>(),
  /** This device has been told of customers that were added or changed elsewhere. */
  CUSTOMERS_RECEIVED: carries(),
  LOYALTY_CHANGED: carries<Change<{ loyalty: Loyalty }>>(),
  LOYALTY_REWARD_CHANGED: carries<Change<{ loyaltyId: number; loyaltyReward: Plain }>>(),
  /** Some were made, or one is another's now, works or does not. */
  GIFT_CARDS_CHANGED: carries(),
  PLATFORM_CARD_ASSIGNED: carries<Plain | undefined>(),
  SUBSCRIPTION_CHANGED: carries<Change<{ subscription: Subscription }>>(),
  SUBSCRIPTION_SUBSCRIBER_CHANGED: carries<{
    action?: EventAction;
    subscriptionSubscriber: SubscriptionSubscriber;
  }>(),
  INVOICE_CHANGED: carries<Invoice>(),
  QUOTATION_CHANGED: carries<Quotation>(),
  EVENT_CHANGED: carries<{ action?: EventAction; eventId?: number }>(),
  RESERVATION_CHANGED: carries<{ action: EventAction; reservationId?: number; spaceId?: number }>(),

  // tables, kitchen, displays and equipment
  CAMERA_CHANGED: carries<Change<{ camera: Camera }>>(),
  FLOOR_PLAN_CHANGED: carries<Change<Plain>>(),
  KIOSK_SESSION_ABOUT_TO_EXPIRE: carries<object>(),
  KIOSK_SESSION_EXPIRED: carries<object>(),
  MEDIA_AD_CHANGED: carries<Change<{ mediaAd: Plain }>>(),
  MEDIA_AD_RAIL_CHANGED: carries(),
  RESTAURANT_TABLE_SESSION_CHANGED: carries<Plain>(),
  TUNNEL_CHANGED: carries<Change<Plain>>(),
  WORKSTATION_CHANGED: carries<Change<{ workstation: Plain }>>(),
  WORKSTATION_KITCHEN_TASK_CHANGED: carries<{ tasks: Plain[] }>(),
  WORKSTATION_STATUS_CHANGED: carries<{ workstationOrderStatuses: Plain[] }>(),
  WORKSTATION_STATUS_REMOVED: carries<Plain>(),
  WORKSTATION_TASK_CHANGED: carries<OrderWorkstationTask>(),
  WORKSTATION_TUNNEL_CHANGED: carries<{ tasks: Plain[] }>(),

  // the companion edition
  ORVANE_BROADCAST_CHANGED: carries<Plain>(),
  ORVANE_MEMBERSHIP_CHANGED: carries<Plain>(),
  ORVANE_NODE_CHANGED: carries<Plain>(),
};

export type EventType = keyof typeof events;
export type EventPayload<Type extends EventType> = (typeof events)[Type];
export const EventType = Object.fromEntries(Object.keys(events).map(name => [name, name])) as {
  [Type in EventType]: Type;
};

/** The names under which an event can carry a record: none where it carries the record itself, or nothing. */
type RecordKey<Payload> = Payload extends { id: unknown } | undefined
  ? never
  : Exclude<keyof Payload & string, 'action'>;
/** An event that carries a record, and under which name. */
export type KeyedEvent = {
  [Type in EventType]: { event: Type; key: RecordKey<EventPayload<Type>> };
}[EventType];
/** The event by which a screen follows its record, with a key wherever it has one. */
export type RecordEvent =
  | KeyedEvent
  | {
      [Type in EventType]: [RecordKey<EventPayload<Type>>] extends [never] ? { event: Type; key?: undefined } : never;
    }[EventType];

type Listener = (payload: any) => unknown;
/** What `dispatchEvent` takes after the type: nothing where the event carries nothing. */
type Payload<Type extends EventType> = [EventPayload<Type>] extends [undefined]
  ? []
  : undefined extends EventPayload<Type>
    ? [payload?: EventPayload<Type>]
    : [payload: EventPayload<Type>];

export class Subscriber {
  constructor(
    private readonly subscribers: Subscriber[],
    private listener: Listener | null,
    readonly hears = () => true,
  ) {
    subscribers.push(this);
  }

  dispatch(payload?: unknown) {
    return this.listener?.(payload);
  }

  unsubscribe() {
    this.listener = null;
    const index = this.subscribers.indexOf(this);
    if (index >= 0) this.subscribers.splice(index, 1);
  }
}

/** How features tell each other that something happened, without knowing who listens. */
export class EventManager {
  static #instance: EventManager | null = null;
  static getInstance() {
    return (EventManager.#instance ??= new EventManager());
  }

  #subscribers = new Map<EventType, Subscriber[]>();
  /** How often something was told: what was asked for before may be older than the latest news. */
  told = 0;

  /** While `hears` says no, the event passes by. */
  subscribeEvent<Type extends EventType>(
    type: Type,
    handler: (payload: EventPayload<Type>) => void,
    hears?: () => boolean,
  ): Subscriber {
    let subscribers = this.#subscribers.get(type);
    if (!subscribers) this.#subscribers.set(type, (subscribers = []));
    return new Subscriber(subscribers, handler, hears);
  }

  hasSubscriber(type: EventType) {
    return !!this.#subscribers.get(type)?.some(({ hears }) => hears());
  }

  /** Returns once every handler has run. One that fails is reported and does not keep the others from running. */
  dispatchEvent<Type extends EventType>(type: Type, ...[payload]: Payload<Type>): void {
    this.told++;
    const report = (failure: unknown) => error(`EventManager/dispatchEvent/${type}`, failure);
    for (const subscriber of (this.#subscribers.get(type) ?? []).filter(({ hears }) => hears())) {
      try {
        // What takes longer may fail later, and nobody else would hear of it.
        Promise.resolve(subscriber.dispatch(payload)).catch(report);
      } catch (failure) {
        report(failure);
      }
    }
  }
}
