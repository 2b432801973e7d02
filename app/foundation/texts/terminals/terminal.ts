/*
 * Labels the details of a card payment on a receipt, in four languages. They are bare labels
 * without a colon or a placeholder, so the value has to be set next to them.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * MID, TID, RRN and AID stay the same in every language, because card processors use these
 * abbreviations as they are. Translating them would make a slip harder to match.
 */
export const terminal = {
  terminal_receipt_approval: { es: 'Autorización', en: 'Approval', zh: '授权码', ca: 'Autorització' },
  terminal_receipt_mid: { es: 'Comercio (MID)', en: 'Merchant (MID)', zh: '商户号 (MID)', ca: 'Comerç (MID)' },
  terminal_receipt_tid: { es: 'Terminal (TID)', en: 'Terminal (TID)', zh: '终端号 (TID)', ca: 'Terminal (TID)' },
  terminal_receipt_lot: { es: 'Lote', en: 'Batch', zh: '批次号', ca: 'Lot' },
  terminal_receipt_card_name: { es: 'Tarjeta', en: 'Card', zh: '卡种', ca: 'Targeta' },
  terminal_receipt_card_number: { es: 'N.º de tarjeta', en: 'Card no.', zh: '卡号', ca: 'Núm. de targeta' },
  terminal_receipt_aid: { es: 'AID', en: 'AID', zh: 'AID', ca: 'AID' },
  terminal_receipt_retrieval_reference: {
    es: 'Referencia (RRN)',
    en: 'Reference (RRN)',
    zh: '参考号 (RRN)',
    ca: 'Referència (RRN)',
  },
  terminal_receipt_transaction_id: { es: 'Operación', en: 'Transaction', zh: '交易号', ca: 'Operació' },
  terminal_receipt_result_message: { es: 'Resultado', en: 'Result', zh: '结果', ca: 'Resultat' },
} satisfies Texts;
