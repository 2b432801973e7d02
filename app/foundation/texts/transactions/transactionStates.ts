/*
 * Names the three states of a transaction in four languages.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * The Spanish and Catalan forms are feminine, to agree with "transacción" and "transacció".
 */
export const transactionStates = {
  transactions_pending: { es: 'Pendiente', en: 'Pending', zh: '待处理', ca: 'Pendent' },
  transactions_completed: { es: 'Completada', en: 'Completed', zh: '已完成', ca: 'Completada' },
  transactions_failed: { es: 'Fallida', en: 'Failed', zh: '失败', ca: 'Fallida' },
} satisfies Texts;
