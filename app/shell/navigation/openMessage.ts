import { type Message, MessageType } from '@/models/notifications/Message';
import { type Navigation, navigate } from './navigate';
import { Screens } from './Screens';
import { canOpen } from './screenFiles';

type Place = [screen: Screens, params?: object];

/** Where somebody reads on. What only tells her something leads nowhere. */
const places: Partial<Record<MessageType, (entityId: Message['entityId']) => Place | null>> = {
  [MessageType.CHAT]: chatId => [Screens.CHAT, { chatId }],
  [MessageType.APPOINTMENT]: serviceId => [Screens.SERVICE_DETAIL, { serviceId: Number(serviceId) }],
  [MessageType.SERVICE]: serviceId => [Screens.SERVICE_DETAIL, { serviceId: Number(serviceId) }],
  [MessageType.ORDER]: orderId => [Screens.ORDER_DETAIL, { orderId: Number(orderId) }],
  [MessageType.INVOICE]: invoiceId => [Screens.INVOICE_DETAIL, { invoiceId: Number(invoiceId) }],
  // Members hear of their own without its id: the page is for those who manage it.
  [MessageType.PAYMENT_COLLECTION]: memberId =>
    memberId ? [Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, { subscriptionSubscriberId: Number(memberId) }] : null,
  [MessageType.BUSINESS]: () => [Screens.HOME_PROFESSIONAL],
  [MessageType.BUSINESS_JOIN_REQUEST]: () => [Screens.USER_MANAGER],
  [MessageType.BUSINESS_JOIN_RESPONSE]: () => [Screens.SETTINGS_SECTION, { sectionId: 'account' }],
  [MessageType.BUSINESS_USER_UPDATE]: () => [Screens.SETTINGS_PROFESSIONAL],
  [MessageType.BUSINESS_USER_REMOVE]: () => [Screens.SETTINGS_SECTION, { sectionId: 'account' }],
  [MessageType.INVENTORY_LOW_STOCK]: itemId => [Screens.ITEM_INVENTORY_MOVEMENTS, { itemId: Number(itemId) }],
  [MessageType.ETAX_SEQUENCE_ALERT]: () => [Screens.TAX_RECEIPT_SETTINGS],
  [MessageType.ORVANE_MEMBERSHIP]: () => [Screens.ORVANE_ORG_DETAILS],
  [MessageType.ORVANE_BROADCAST]: broadcastId => [
    Screens.ORVANE_BROADCAST_DETAIL,
    { broadcastId: Number(broadcastId) },
  ],
};

const placeOf = ({ type, entityId }: Message): Place | null => {
  const place = type && places[type]?.(entityId);
  return place && canOpen(place[0]) ? place : null;
};

export const leadsOn = (message: Message) => placeOf(message) !== null;

/** Opens what a message is about, from the list, the banner and the alert of the system. */
export function openMessage(navigation: Navigation, message: Message) {
  const place = placeOf(message);
  if (place) navigate(navigation, place[0], place[1] as never);
}
