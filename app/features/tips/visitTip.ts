import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { PaymentsApi } from '@/api/payments';
import { EventManager, EventType } from '@/foundation/EventManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasReference } from '@/foundation/logs/ServerError';
import { sumOf, toAmount } from '@/models/amounts';
import { type Order, OrderStatus, PaymentAcceptType } from '@/models/orders/Order';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

// How a customer thanks whoever has served her, once the visit is over.

/** What is paid takes a tip only from the card that has paid it; else it comes on top of what is due. */
const takesMore = (order: Order) =>
  order.isPaid()
    ? order.paymentAcceptType === PaymentAcceptType.ONLINE && !!order.paymentMethod
    : !order.transactions?.length;

/** Those for which a tip can be given now. */
export const visitsToTip = (order: Order): Service[] =>
  toAmount(order.tip) > 0 || order.orderStatus === OrderStatus.CANCELED || !takesMore(order)
    ? []
    : (order.services ?? []).filter(one => one.status === ServiceStatus.COMPLETED && one.professionalUser);

/** Whether the shop takes tips; what it suggests is at hand then. */
export async function learnTips({ businessId }: Order): Promise<boolean> {
  if (!businessId) return true;
  try {
    const setting = await ConnectionManager.getInstance(PaymentsApi).retrieveTipSetting(null, businessId);
    ApplicationManager.getInstance().setTipSetting(setting);
    return true;
  } catch (failure) {
    if (hasReference(failure, ErrorReferences.GENERAL_RECORD_NOT_FOUND)) return false;
    throw failure;
  }
}

/** Opens the question, and answers with the amount; 0 for none. */
export function askVisitTip(navigation: Navigation, order: Order, service: Service): Promise<number> {
  const userSerialized = service.professionalUser!.getSerialized();
  const tax = ApplicationManager.getInstance().getTipSetting()?.saleTipIncludeTax ? toAmount(order.tax) : 0;
  const base = toAmount(order.subtotal) - toAmount(order.discount) + tax;
  return new Promise(resolve => {
    const heard = EventManager.getInstance().subscribeEvent(EventType.TIP_CHANGED, ({ draft, tips = [] }) => {
      if (draft) return;
      heard.unsubscribe();
      resolve(sumOf(tips, tip => toAmount(tip.amount)));
    });
    navigate(navigation, Screens.TIP, {
      currency: order.currency,
      subtotal: base,
      total: toAmount(order.total),
      userSerialized,
      multiple: false,
      preSelectedUsersSerialized: [userSerialized],
      allowGeneralTip: false,
    });
  });
}

/** After a lost answer it is given once. */
export const giveVisitTip = ({ id }: Service, amount: number) =>
  once(ConnectionManager.getInstance(PaymentsApi), `tip for visit ${id}`, null, client =>
    client.addServiceTip(ApplicationManager.getInstance().getUser()?.id ?? null, id, amount),
  );
