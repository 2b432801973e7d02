import { ConnectionManager } from '@/api/ConnectionManager';
import { PaymentMethodsApi } from '@/api/paymentMethods';
import { hasManagerRights } from '@/foundation/permissions';
import type { Owner } from '@/foundation/session';
import {
  PaymentCollector,
  PaymentCollectorMode,
  PaymentCollectorStatus,
  PaymentCollectorType,
} from '@/models/payments/PaymentCollector';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

// The collectors of an account, on the server and in the session.

const { CASH, CARD } = PaymentCollectorType;
const { PRESENT, ONLINE } = PaymentCollectorMode;
const { ACTIVE, INACTIVE } = PaymentCollectorStatus;

const app = () => ApplicationManager.getInstance();
const api = () => ConnectionManager.getInstance(PaymentMethodsApi);

/** What every account has, in the order in which it is offered. */
const basic = () => [
  { type: CASH, mode: PRESENT, priority: 1, status: ACTIVE },
  // Whoever has terminals takes cards already, and goes on.
  {
    type: CARD,
    mode: PRESENT,
    priority: 2,
    status: app().getTerminal() || app().getTerminals().length ? ACTIVE : INACTIVE,
  },
  { type: CARD, mode: ONLINE, priority: 3, status: INACTIVE },
];

const keep = ({ businessId }: Owner, collector: PaymentCollector) =>
  businessId ? app().setBusinessPaymentCollector(businessId, collector) : app().setUserPaymentCollector(collector);

/** Creates only what is missing: a second one of a kind would take the place of the one in use. */
async function complete(owner: Owner): Promise<{ collectors: PaymentCollector[]; isCompleted: boolean }> {
  const { userId = null, businessId = null } = owner;
  const collectors = await api().retrieveCollectors(businessId, userId);
  const missing = basic().filter(one => !collectors.some(({ type, mode }) => type === one.type && mode === one.mode));
  for (const one of missing) {
    const collector = new PaymentCollector().copyWith({ ...one, currency: app().getCurrency() });
    collectors.push(await api().createPaymentCollector(businessId, userId, collector));
  }
  for (const collector of collectors) keep(owner, collector);
  return { collectors, isCompleted: missing.length > 0 };
}

/** A manager who completes those of the business gets her own, too: in a team, she is the one who is paid. */
export async function resolveCollectors(owner: Owner): Promise<PaymentCollector[]> {
  const { collectors, isCompleted } = await complete(owner);
  const userId = app().getUser()?.id;
  if (isCompleted && owner.businessId && userId && hasManagerRights(app().resolveEntity()?.role))
    await complete({ userId, businessId: null });
  return collectors;
}

/** What changes on a collector. A terminal that is left out stays, and null takes it away. */
export type CollectorChange = Partial<Pick<PaymentCollector, 'status' | 'processorMerchant' | 'processorTerminal'>>;

export async function changeCollector(owner: Owner, collector: PaymentCollector, change: CollectorChange) {
  const { status = collector.status, processorMerchant, processorTerminal } = change;
  const { userId = null, businessId = null } = owner;
  const merchantId = processorMerchant === undefined ? undefined : (processorMerchant?.id ?? null);
  const terminalId = processorTerminal === undefined ? undefined : (processorTerminal?.id ?? null);
  if (businessId)
    await api().updateBusinessPaymentCollectorStatus(businessId, collector.id, status, merchantId, terminalId);
  else await api().updateUserPaymentCollectorStatus(userId, collector.id, status, merchantId, terminalId);
  const changed = collector.copyWith({
    ...change,
    ...(merchantId !== undefined && { merchantId }),
    ...(terminalId !== undefined && { terminalId }),
  });
  keep(owner, changed);
  return changed;
}
