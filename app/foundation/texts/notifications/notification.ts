/*
 * Words the news about changed business settings, invoices and expenses in four languages, each as
 * a short title paired with a full sentence.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * The %id% mark stands in the invoice and expense titles alone, so id 12 gives "Invoice 12". Keep
 * it in all four languages, or that language loses the number.
 */
export const notification = {
  notification_configuration_update: {
    es: 'Ajustes actualizados',
    en: 'Settings updated',
    zh: '设置已更新',
    ca: 'Configuració actualitzada',
  },
  notification_configuration_update_text: {
    es: 'Han cambiado los ajustes del negocio.',
    en: 'The settings of your business have changed.',
    zh: '店铺设置已更改。',
    ca: 'Ha canviat la configuració del negoci.',
  },
  notification_invoice_update: { es: 'Factura %id%', en: 'Invoice %id%', zh: '发票 %id%', ca: 'Factura %id%' },
  notification_invoice_general_update: {
    es: 'Hay novedades en esta factura.',
    en: 'There is news about this invoice.',
    zh: '这张发票有更新。',
    ca: 'Hi ha novetats en aquesta factura.',
  },
  notification_expense_update: { es: 'Gasto %id%', en: 'Expense %id%', zh: '支出 %id%', ca: 'Despesa %id%' },
  notification_expense_general_update: {
    es: 'Hay novedades en este gasto.',
    en: 'There is news about this expense.',
    zh: '这笔支出有更新。',
    ca: 'Hi ha novetats en aquesta despesa.',
  },
} satisfies Texts;
