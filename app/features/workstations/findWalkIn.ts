import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import type { Owner } from '@/foundation/session';
import { texts } from '@/foundation/texts/Localization';
import { Customer } from '@/models/customers/Customer';

/** The customer for all who give no name. A shop that has just opened gets one. */
export async function findWalkIn(businessId: Owner['businessId']): Promise<number | null> {
  const [known] = await CustomerManager.getInstance().retrieveCustomers({ default: true, limit: 1 });
  if (known) return known.id;
  const walkIn = new Customer().copyWith({ fullName: texts.word_general, default: true });
  return (await ConnectionManager.getInstance(CustomersApi).createCustomer(null, businessId, walkIn)).id;
}
