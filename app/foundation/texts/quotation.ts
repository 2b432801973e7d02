import type { Texts } from './Texts';

export const quotation = {
  quotation_status_draft: { es: 'Borrador', en: 'Draft', zh: '草稿', ca: 'Esborrany' },
  quotation_status_open: { es: 'Abierto', en: 'Open', zh: '待确认', ca: 'Obert' },
  quotation_status_converted: { es: 'Aceptado', en: 'Accepted', zh: '已接受', ca: 'Acceptat' },
  quotation_status_canceled: { es: 'Cancelado', en: 'Canceled', zh: '已取消', ca: 'Cancel·lat' },
} satisfies Texts;
