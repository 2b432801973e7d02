/*
 * Names the paper that a receipt printer takes and holds the words around printing, in Spanish,
 * English, Chinese and Catalan. Two small functions build the paper names from a width, so a width
 * reads the same way wherever it appears. They run once, while the module loads, and what they
 * return is plain text like the entries written out by hand.
 */
import type { Text, Texts } from './Texts';

/**
 * Puts the width into the text as it is, with no check or rounding: `paper(58)` gives "58 mm" in
 * three languages and "58 毫米" in Chinese.
 */
const paper = (width: number): Text => ({
  es: `${width} mm`,
  en: `${width} mm`,
  zh: `${width} 毫米`,
  ca: `${width} mm`,
});
/** Printers with a smaller letter put more characters on the same paper. */
const smallPrint = (width: number): Text => ({
  es: `${width} mm, letra pequeña`,
  en: `${width} mm, small print`,
  zh: `${width} 毫米，小字`,
  ca: `${width} mm, lletra petita`,
});

/**
 * Each paper width has a plain entry and an `_extended` one for small print. Nothing ties the
 * number in a key to the number passed beside it: `printer_paper_80mm: paper(58)` would compile
 * and show the wrong width, so change both together. `satisfies` checks the shape and still keeps
 * the exact keys in the type, so a misspelled key is an error where it is used. In
 * `printer_print_receipt_number`, `%number%` is a place in a row: with 2, the Chinese text asks
 * for the second card receipt.
 */
export const printer = {
  printer_paper_40mm: paper(40),
  printer_paper_40mm_extended: smallPrint(40),
  printer_paper_58mm: paper(58),
  printer_paper_58mm_extended: smallPrint(58),
  printer_paper_80mm: paper(80),
  printer_paper_80mm_extended: smallPrint(80),
  printer_paper_104mm: paper(104),
  printer_paper_104mm_extended: smallPrint(104),
  printer_paper_112mm: paper(112),
  printer_paper_112mm_extended: smallPrint(112),
  printer_paper_114mm: paper(114),
  printer_paper_114mm_extended: smallPrint(114),
  printer_table: { es: 'Mesa', en: 'Table', zh: '桌号', ca: 'Taula' },
  printer_integrated: {
    es: 'Impresora del dispositivo',
    en: 'Printer of this device',
    zh: '本机打印机',
    ca: 'Impressora del dispositiu',
  },
  printer_not_available: {
    es: 'Todavía no se ha elegido ninguna impresora.',
    en: 'No printer has been chosen yet.',
    zh: '尚未选择打印机。',
    ca: 'Encara no s’ha triat cap impressora.',
  },
  printer_confirm_print_text: {
    es: '¿Imprimir el recibo?',
    en: 'Print the receipt?',
    zh: '打印小票吗？',
    ca: 'Vols imprimir el rebut?',
  },
  printer_confirm_print_batch_report_text: {
    es: '¿Imprimir el informe del lote?',
    en: 'Print the batch report?',
    zh: '打印批次报表吗？',
    ca: 'Vols imprimir l’informe del lot?',
  },
  printer_copy_text: {
    es: '¿Imprimir una copia?',
    en: 'Print a copy?',
    zh: '再打印一份吗？',
    ca: 'Vols imprimir-ne una còpia?',
  },
  printer_print_receipt_number: {
    es: '¿Imprimir el recibo de tarjeta %number%?',
    en: 'Print card receipt %number%?',
    zh: '打印第 %number% 张刷卡小票吗？',
    ca: 'Vols imprimir el rebut de targeta %number%?',
  },
  printer_copy: { es: 'COPIA', en: 'COPY', zh: '副本', ca: 'CÒPIA' },
  printer_points_earned: { es: 'Puntos ganados', en: 'Points earned', zh: '获得积分', ca: 'Punts guanyats' },
  printer_cash_total: { es: 'Total en efectivo', en: 'Total in cash', zh: '现金总额', ca: 'Total en efectiu' },
} satisfies Texts;
