/*
 * Words a form that asks a person for name, picture, identity document, birth date and address.
 * For the document, labels for the kinds of number go with placeholders that either show a sample
 * or say in words what to type.
 */
import type { Texts } from './Texts';

/**
 * Samples may differ by language: the passport one is AAA123456 in Spanish and Catalan, A12345678
 * in English and E12345678 in Chinese. The NIF sample has a matching check letter, since 12345678
 * divided by 23 leaves 14, which stands for Z. The age of 18 is written into personal_birth_young,
 * so another limit means editing all four strings.
 */
export const personal = {
  personal_information: { es: 'Sobre ti', en: 'About you', zh: '关于您', ca: 'Sobre tu' },
  personal_first_name: { es: 'Nombre', en: 'First name', zh: '名', ca: 'Nom' },
  personal_last_name: { es: 'Apellidos', en: 'Last name', zh: '姓', ca: 'Cognoms' },
  personal_picture: { es: 'Tu foto', en: 'Your picture', zh: '您的照片', ca: 'La teva foto' },
  personal_document: { es: 'Documento', en: 'Document', zh: '证件', ca: 'Document' },
  personal_document_type: { es: 'Tipo de documento', en: 'Kind of document', zh: '证件类型', ca: 'Tipus de document' },
  personal_id_ssn: {
    es: 'Número de la Seguridad Social',
    en: 'Social Security number',
    zh: '社会安全号码',
    ca: 'Número de la Seguretat Social',
  },
  personal_id_nif: { es: 'NIF', en: 'NIF', zh: 'NIF', ca: 'NIF' },
  personal_id_other: { es: 'Documento de identidad', en: 'ID number', zh: '身份证号', ca: "Document d'identitat" },
  personal_tax_placeholder: { es: 'Como figura en él', en: 'As it is printed', zh: '与证件一致', ca: 'Com hi consta' },
  personal_tax_passport_placeholder: { es: 'AAA123456', en: 'A12345678', zh: 'E12345678', ca: 'AAA123456' },
  personal_tax_license_placeholder: {
    es: 'Número del permiso',
    en: 'License number',
    zh: '驾驶证号',
    ca: 'Número del permís',
  },
  personal_tax_ssn_placeholder: { es: '123-45-6789', en: '123-45-6789', zh: '123-45-6789', ca: '123-45-6789' },
  personal_tax_nif_placeholder: { es: '12345678Z', en: '12345678Z', zh: '12345678Z', ca: '12345678Z' },
  personal_birth: { es: 'Fecha de nacimiento', en: 'Date of birth', zh: '出生日期', ca: 'Data de naixement' },
  personal_birth_young: {
    es: 'Tienes que tener 18 años o más',
    en: 'You must be 18 or older',
    zh: '您必须年满 18 岁',
    ca: 'Has de tenir 18 anys o més',
  },
  personal_address: { es: 'Tu dirección', en: 'Your address', zh: '您的地址', ca: 'La teva adreça' },
  personal_address_later: { es: 'Ahora no', en: 'Not now', zh: '以后再说', ca: 'Ara no' },
} satisfies Texts;
