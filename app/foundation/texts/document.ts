/*
 * Names three papers that prove identity. A module that imports this as document hides the
 * browser's global of that name.
 */
import type { Texts } from './Texts';

export const document = {
  document_type_id: { es: 'Documento de identidad', en: 'ID card', zh: '身份证', ca: "Document d'identitat" },
  document_type_license: { es: 'Licencia de conducir', en: "Driver's license", zh: '驾驶证', ca: 'Permís de conduir' },
  document_type_passport: { es: 'Pasaporte', en: 'Passport', zh: '护照', ca: 'Passaport' },
} satisfies Texts;
