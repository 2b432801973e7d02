/*
 * Names the two states of a batch in four languages.
 */
import type { Texts } from './Texts';

export const batch = {
  batch_status_open: { es: 'Abierto', en: 'Open', zh: '未结算', ca: 'Obert' },
  batch_status_closed: { es: 'Cerrado', en: 'Closed', zh: '已结算', ca: 'Tancat' },
} satisfies Texts;
