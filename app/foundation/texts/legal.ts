/*
 * Names and addresses of the terms of use and the privacy policy, in four languages.
 */
import type { Text, Texts } from './Texts';

/**
 * Fills the four languages with one address, so a changed path is edited once and cannot differ
 * between languages.
 */
const everywhere = (address: string): Text => ({ es: address, en: address, zh: address, ca: address });

/**
 * The titles are in lower case and have no article, because a sentence such as login_terms brings
 * its own: "you agree to the" plus "terms of use". The %site% in both addresses is still a
 * placeholder here, so the text is no usable link until it is replaced.
 */
export const legal = {
  legal_tos_title: { es: 'condiciones de uso', en: 'terms of use', zh: '使用条款', ca: "condicions d'ús" },
  legal_privacy_title: {
    es: 'política de privacidad',
    en: 'privacy policy',
    zh: '隐私政策',
    ca: 'política de privadesa',
  },
  legal_tos_url: everywhere('%site%/terms'),
  legal_privacy_url: everywhere('%site%/privacy'),
} satisfies Texts;
