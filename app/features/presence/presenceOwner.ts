import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';

/** Whose page a screen is about, as server calls take it. */
export function presenceOwner(entityType: EntityType = EntityType.BUSINESS) {
  const [user, business] = [ApplicationManager.getInstance().getUser(), ApplicationManager.getInstance().getBusiness()];
  const isBusiness = entityType === EntityType.BUSINESS;
  return { userId: isBusiness ? null : (user?.id ?? null), businessId: isBusiness ? (business?.id ?? null) : null };
}
