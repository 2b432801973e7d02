/*
 * Names the details of a document with an e-NCF: until when its sequence is valid, which NCF it
 * amends, its security code and when it was signed. The rest are words for its status, from
 * pending to an answer.
 */
import type { Texts } from './Texts';

/**
 * Accepted with remarks is a status of its own, apart from accepted and rejected. Words that read
 * the same everywhere, such as e-NCF, are still written out for each language.
 */
export const dgii = {
  dgii_encf: { es: 'e-NCF', en: 'e-NCF', zh: 'e-NCF', ca: 'e-NCF' },
  dgii_sequence_expiration: { es: 'Vence', en: 'Valid until', zh: '有效期至', ca: 'Venç' },
  dgii_modified_encf: { es: 'NCF modificado', en: 'Amended NCF', zh: '被修改的 NCF', ca: 'NCF modificat' },
  dgii_security_code: {
    es: 'Código de seguridad',
    en: 'Security code',
    zh: '安全码',
    ca: 'Codi de seguretat',
  },
  dgii_signature_date: { es: 'Fecha de firma', en: 'Signed on', zh: '签名日期', ca: 'Data de signatura' },
  dgii_status_pending: { es: 'Pendiente', en: 'Pending', zh: '待发送', ca: 'Pendent' },
  dgii_status_sending: { es: 'Enviando', en: 'Sending', zh: '发送中', ca: 'Enviant' },
  dgii_status_signed: { es: 'Firmado', en: 'Signed', zh: '已签名', ca: 'Signat' },
  dgii_status_in_process: { es: 'En proceso', en: 'In process', zh: '处理中', ca: 'En procés' },
  dgii_status_accepted_conditional: {
    es: 'Aceptado con observaciones',
    en: 'Accepted with remarks',
    zh: '有条件接受',
    ca: 'Acceptat amb observacions',
  },
  dgii_status_rejected: { es: 'Rechazado', en: 'Rejected', zh: '已拒绝', ca: 'Rebutjat' },
  dgii_status_accepted: { es: 'Aceptado', en: 'Accepted', zh: '已接受', ca: 'Acceptat' },
} satisfies Texts;
