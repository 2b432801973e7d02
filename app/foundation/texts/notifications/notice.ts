import type { Texts } from '@/foundation/texts/Texts';

/** What the server tells people; each reads it in her own language. */
export const notice = {
  notice_appointment_booked: { es: 'Nueva cita', en: 'New appointment', zh: '新预约', ca: 'Cita nova' },
  notice_appointment_moved: { es: 'Cita cambiada', en: 'Appointment moved', zh: '预约已改期', ca: 'Cita canviada' },
  notice_appointment_canceled: {
    es: 'Cita cancelada',
    en: 'Appointment canceled',
    zh: '预约已取消',
    ca: 'Cita cancel·lada',
  },
  notice_appointment_given: {
    es: 'Otra persona atiende tu cita',
    en: 'A colleague takes your appointment',
    zh: '您的预约由同事接手',
    ca: 'Una altra persona atén la teva cita',
  },
  notice_order: {
    es: 'Nuevo pedido %sequence%',
    en: 'New order %sequence%',
    zh: '新订单 %sequence%',
    ca: 'Comanda nova %sequence%',
  },
  notice_request_accepted: {
    es: '%business% te espera',
    en: '%business% has accepted',
    zh: '%business%已确认',
    ca: "%business% t'espera",
  },
  notice_request_moved: {
    es: '%business% ha cambiado la hora',
    en: '%business% has moved your visit',
    zh: '%business%更改了时间',
    ca: "%business% ha canviat l'hora",
  },
  notice_request_canceled: {
    es: '%business% no puede atenderte',
    en: '%business% has called it off',
    zh: '%business%已取消',
    ca: '%business% no et pot atendre',
  },
  notice_ticket_returned: {
    es: 'Pedido %sequence%: %name% no lo ha impreso',
    en: 'Order %sequence%: %name% has not printed it',
    zh: '订单 %sequence%：%name% 未打印',
    ca: 'Comanda %sequence%: %name% no l’ha imprès',
  },
  notice_join_request: {
    es: 'Solicitud para tu equipo',
    en: 'Request to join your team',
    zh: '加入团队申请',
    ca: 'Sol·licitud per al teu equip',
  },
  notice_join_request_text: {
    es: '%name% quiere trabajar en %business%.',
    en: '%name% would like to work at %business%.',
    zh: '%name%希望加入%business%。',
    ca: '%name% vol treballar a %business%.',
  },
  notice_invited: { es: 'Te invitan a un equipo', en: 'A team invites you', zh: '团队邀请', ca: 'Un equip et convida' },
  notice_invited_text: {
    es: '%business% quiere que trabajes allí. Responde en la pantalla de inicio.',
    en: '%business% would like you to work there. Answer on your home screen.',
    zh: '%business%邀请您加入。请在主屏幕上答复。',
    ca: "%business% vol que hi treballis. Respon a la pantalla d'inici.",
  },
  notice_join_accepted: {
    es: 'Ya formas parte del equipo',
    en: 'You are on the team now',
    zh: '您已加入团队',
    ca: "Ja formes part de l'equip",
  },
  notice_join_accepted_text: {
    es: '%business% ha aceptado tu solicitud.',
    en: '%business% has accepted your request.',
    zh: '%business%已接受您的申请。',
    ca: '%business% ha acceptat la teva sol·licitud.',
  },
  notice_join_declined: {
    es: 'Solicitud rechazada',
    en: 'Request declined',
    zh: '申请被拒绝',
    ca: 'Sol·licitud rebutjada',
  },
  notice_join_declined_text: {
    es: '%business% no ha aceptado tu solicitud.',
    en: '%business% has not accepted your request.',
    zh: '%business%未接受您的申请。',
    ca: '%business% no ha acceptat la teva sol·licitud.',
  },
  notice_role: {
    es: 'Tu rol ha cambiado',
    en: 'Your role has changed',
    zh: '您的角色已更改',
    ca: 'El teu rol ha canviat',
  },
  notice_role_text: {
    es: 'En %business% ahora eres: %role%.',
    en: 'At %business% you are now: %role%.',
    zh: '您在%business%的新角色：%role%。',
    ca: 'A %business% ara ets: %role%.',
  },
  notice_removed: {
    es: 'Ya no estás en el equipo',
    en: 'You are no longer on the team',
    zh: '您已离开团队',
    ca: "Ja no ets a l'equip",
  },
  notice_removed_text: {
    es: '%business% ha terminado tu acceso.',
    en: '%business% has ended your access.',
    zh: '%business%已终止您的访问权限。',
    ca: '%business% ha acabat el teu accés.',
  },
  notice_receipts: {
    es: 'Quedan %left% números de comprobante',
    en: '%left% tax receipt numbers left',
    zh: '剩余%left%个税务收据号码',
    ca: 'Queden %left% números de comprovant',
  },
  notice_receipts_over: {
    es: 'No quedan números de comprobante',
    en: 'No tax receipt numbers left',
    zh: '税务收据号码已用完',
    ca: 'No queden números de comprovant',
  },
  notice_receipts_text: {
    es: 'Tipo %type%. Pide más a tiempo a la administración tributaria.',
    en: 'Type %type%. Ask the tax office for more in time.',
    zh: '类型%type%。请及时向税务机关申请。',
    ca: "Tipus %type%. Demana'n més a temps a l'administració tributària.",
  },
} satisfies Texts;
