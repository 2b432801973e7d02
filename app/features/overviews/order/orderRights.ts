/*
 * Gathers the signed-in user's permissions, the entity's options and the available payment link
 * types into one set of order flags, worked out afresh on each call.
 */
import type { OrderRights } from '@/features/orders/orderRules';
import { paymentLinkTypes } from '@/features/orders/paymentLink';
import { hasManagerRights } from '@/foundation/permissions';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** What whoever is signed in may do with orders. */
export function orderRights(): OrderRights {
  const application = ApplicationManager.getInstance();
  const { ORDER_CANCEL, ORDER_REOPEN } = BusinessRolePermissionsEnum;
  // Missing data denies: without an entity option `taxReceipt` is false, and without a business
  // `correct` is false whatever the role.
  return {
    cancel: application.hasProfessionalPermission(ORDER_CANCEL),
    reopen: application.hasProfessionalPermission(ORDER_REOPEN),
    payOnline: paymentLinkTypes().length > 0,
    taxReceipt: application.getEntityOption()?.taxReceipt === true,
    correct: !!application.getBusiness() && hasManagerRights(application.resolveEntity()?.role),
  };
}
