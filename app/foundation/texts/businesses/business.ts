/*
 * Holds the words for how somebody stands with a business, and for the number under which the
 * business is taxed or registered, with a hint for filling in each.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * The status keys also stand in `texts/business.ts`, where an invitation reads "enviada" instead
 * of "pendiente"; given both families, `textsOf` shows the words of the first. The EIN and NIF
 * hints are patterns, not words, so they are the same in each language.
 */
export const business = {
  business_user_status_active: { es: 'Activo', en: 'Active', zh: '在职', ca: 'Actiu' },
  business_user_status_inactive: { es: 'Inactivo', en: 'Inactive', zh: '已停用', ca: 'Inactiu' },
  business_user_status_invited: { es: 'Invitación pendiente', en: 'Invited', zh: '已邀请', ca: 'Invitació pendent' },
  business_user_status_requested: { es: 'Quiere unirse', en: 'Wants to join', zh: '申请加入', ca: 'Vol unir-se' },
  business_user_status_declined: { es: 'Rechazado', en: 'Declined', zh: '已拒绝', ca: 'Rebutjat' },
  business_tax_rnc: { es: 'RNC', en: 'RNC', zh: 'RNC', ca: 'RNC' },
  business_tax_rnc_placeholder: {
    es: '9 dígitos o cédula',
    en: '9 digits or cédula',
    zh: '9 位数字或身份证号',
    ca: '9 dígits o cèdula',
  },
  business_tax_ein: { es: 'EIN', en: 'EIN', zh: 'EIN', ca: 'EIN' },
  business_tax_ein_placeholder: { es: '12-3456789', en: '12-3456789', zh: '12-3456789', ca: '12-3456789' },
  business_tax_nif: { es: 'NIF', en: 'NIF', zh: 'NIF', ca: 'NIF' },
  business_tax_nif_placeholder: { es: 'B12345678', en: 'B12345678', zh: 'B12345678', ca: 'B12345678' },
  business_registration_number: {
    es: 'Número de registro',
    en: 'Registration number',
    zh: '注册号',
    ca: 'Número de registre',
  },
  business_registration_number_placeholder: {
    es: 'Como figura en el registro',
    en: 'As it is registered',
    zh: '与登记一致',
    ca: 'Com consta al registre',
  },
} satisfies Texts;
