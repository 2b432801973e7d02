/*
 * Says how somebody stands with a business. An invited person waits on her own answer, a
 * requesting one on that of the business, so the two need separate words.
 */
import type { Texts } from './Texts';

export const business = {
  business_user_status_active: { es: 'Activo', en: 'Active', zh: '在职', ca: 'Actiu' },
  business_user_status_inactive: { es: 'Inactivo', en: 'Inactive', zh: '已停用', ca: 'Inactiu' },
  business_user_status_invited: { es: 'Invitación enviada', en: 'Invited', zh: '已邀请', ca: 'Invitació enviada' },
  business_user_status_requested: { es: 'Quiere unirse', en: 'Wants to join', zh: '申请加入', ca: 'Vol unir-se' },
  business_user_status_declined: { es: 'Rechazado', en: 'Declined', zh: '已拒绝', ca: 'Rebutjat' },
} satisfies Texts;
