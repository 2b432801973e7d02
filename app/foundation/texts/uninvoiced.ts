import type { Texts } from './Texts';

/** What one customer has bought on credit and finds on no invoice yet. */
export const uninvoiced = {
  uninvoiced_orders_title: { es: 'Sin facturar', en: 'Not invoiced', zh: '未开票订单', ca: 'Sense facturar' },
  uninvoiced_orders_empty: {
    es: 'Todo está facturado',
    en: 'Everything is invoiced',
    zh: '全部已开票',
    ca: 'Tot està facturat',
  },
  uninvoiced_orders_empty_text: {
    es: 'Aquí aparece lo que este cliente compre a crédito.',
    en: 'What this customer buys on credit shows here.',
    zh: '该客户的赊账订单会显示在这里。',
    ca: 'Aquí apareix el que aquest client compri a crèdit.',
  },
} satisfies Texts;
