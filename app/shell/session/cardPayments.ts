import { hasManagerRights } from '@/foundation/permissions';
import { BusinessType } from '@/models/business/Business';
import { BusinessUserRole } from '@/models/team/BusinessUser';
import { getBusiness } from './business';
import { resolveEntity } from './entity';
import { state } from './state';

/** Whose card payments count: a registered business has its own, a team is paid through its administrator. */
function collector() {
  const business = getBusiness();
  const role = resolveEntity()?.role;
  if (!business) return { allowed: state.user?.entityMeta?.allowedCardPayment === true, manages: true };
  if (business.type === BusinessType.REGISTERED)
    return { allowed: business.entityMeta?.allowedCardPayment === true, manages: hasManagerRights(role) };
  if (business.type === BusinessType.TEAM && role === BusinessUserRole.ADMINISTRATOR)
    return { allowed: state.user?.entityMeta?.allowedCardPayment === true, manages: true };
  return null;
}

export const entitySupportCardPayment = () => collector()?.allowed === true;

/** Whether this person could still enable card payments. */
export const needCardPayment = () => {
  const found = collector();
  return !!found?.manages && !found.allowed;
};
