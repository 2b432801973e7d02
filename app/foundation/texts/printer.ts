import type { Text, Texts } from './Texts';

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
} satisfies Texts;
