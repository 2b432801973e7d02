import type { CashReconciliation } from '@/models/payments/CashReconciliation';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** Of the team, by name; an owner asks her about what is missing. */
export const whoCounted = ({ userId }: CashReconciliation): string | null =>
  ApplicationManager.getInstance()
    .getProfessionalUsers()
    .find(({ id }) => id === userId)
    ?.getFullName() ?? null;
