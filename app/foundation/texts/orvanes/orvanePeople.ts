import type { Texts } from '@/foundation/texts/Texts';

/** Who belongs to an organization, and who is asked to. */
export const orvanePeople = {
  orvane_members_empty: {
    es: 'Aún no hay nadie',
    en: 'Nobody is here yet',
    zh: '暂无成员',
    ca: 'Encara no hi ha ningú',
  },
  orvane_members_invited: { es: 'Invitaciones', en: 'Invited', zh: '已邀请', ca: 'Invitacions' },
  orvane_member_invited: {
    es: 'Aún no ha respondido',
    en: 'Has not answered yet',
    zh: '尚未回复',
    ca: 'Encara no ha respost',
  },
  orvane_member_declined: { es: 'Ha rechazado', en: 'Has declined', zh: '已拒绝', ca: 'Ho ha rebutjat' },
  orvane_member_member: { es: 'Miembro', en: 'Member', zh: '成员', ca: 'Membre' },
  orvane_member_manager: { es: 'Responsable', en: 'Manager', zh: '管理员', ca: 'Responsable' },
  orvane_member_make: { es: 'Hacer responsable', en: 'Make a manager', zh: '设为管理员', ca: 'Fes responsable' },
  orvane_member_unmake: {
    es: 'Dejar como miembro',
    en: 'Make an ordinary member',
    zh: '设为普通成员',
    ca: 'Deixa com a membre',
  },
  orvane_member_remove: { es: 'Dar de baja', en: 'Remove', zh: '移除', ca: 'Dona de baixa' },
  orvane_member_remove_question: {
    es: '¿Dar de baja a %name% de la organización?',
    en: 'Remove %name% from the organization?',
    zh: '要将%name%移出组织吗？',
    ca: "Vols donar de baixa %name% de l'organització?",
  },
  orvane_invite: { es: 'Invitar', en: 'Invite', zh: '邀请', ca: 'Convida' },
  orvane_invite_action: { es: 'Enviar invitación', en: 'Send invitation', zh: '发送邀请', ca: 'Envia la invitació' },
  orvane_invite_again: { es: 'Invitar otra vez', en: 'Invite again', zh: '再次邀请', ca: 'Torna a convidar' },
  orvane_invite_code: {
    es: 'O dales el código',
    en: 'Or tell them the code',
    zh: '或告知代码',
    ca: "O dona'ls el codi",
  },
  orvane_invite_withdraw: { es: 'Retirar', en: 'Withdraw', zh: '撤回', ca: 'Retira' },
  orvane_invite_withdraw_question: {
    es: '¿Retirar la invitación de %name%?',
    en: 'Withdraw the invitation for %name%?',
    zh: '要撤回对%name%的邀请吗？',
    ca: 'Vols retirar la invitació de %name%?',
  },
} satisfies Texts;
