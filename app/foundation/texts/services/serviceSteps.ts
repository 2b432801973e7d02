import type { Texts } from '@/foundation/texts/Texts';

/** What is done with an appointment. Apart from `service`, whose states every list needs. */
export const serviceSteps = {
  service_start_priority: {
    es: 'Hay otra cita antes que esta.',
    en: 'Another appointment comes before this one.',
    zh: '还有更早的预约。',
    ca: "Hi ha una altra cita abans d'aquesta.",
  },
  service_on_the_way_location_required: {
    es: 'Activa la ubicación del dispositivo para salir hacia el cliente.',
    en: "Turn on the device's location to set out for the customer.",
    zh: '请开启设备定位后再出发。',
    ca: 'Activa la ubicació del dispositiu per anar cap al client.',
  },
  service_action_start_travel: { es: 'Salir hacia el cliente', en: 'Set out', zh: '出发', ca: 'Surt cap al client' },
  service_action_start_service: { es: 'Empezar', en: 'Start', zh: '开始', ca: 'Comença' },
  service_action_complete_service: { es: 'Terminar', en: 'Finish', zh: '完成', ca: 'Acaba' },
  service_restore: { es: 'Volver a programar', en: 'Back to scheduled', zh: '恢复为已预约', ca: 'Torna a programar' },
  service_cancel: { es: 'Cancelar la cita', en: 'Cancel the appointment', zh: '取消预约', ca: 'Cancel·la la cita' },
  service_cancel_question: {
    es: '¿Cancelar esta cita?',
    en: 'Cancel this appointment?',
    zh: '取消此预约？',
    ca: 'Vols cancel·lar aquesta cita?',
  },
  service_changed_elsewhere: {
    es: 'Otra persona acaba de cambiar esta cita. Aquí la ves como está ahora.',
    en: 'Somebody else has just changed this appointment. Here it is as it stands now.',
    zh: '其他人刚刚更改了此预约。此处显示的是最新状态。',
    ca: 'Una altra persona acaba de canviar aquesta cita. Aquí la veus com està ara.',
  },
  service_open: { es: 'Abrir la cita', en: 'Open the appointment', zh: '打开预约', ca: 'Obre la cita' },
  service_move: {
    es: 'Cambiar día, hora o profesional',
    en: 'Change day, time or professional',
    zh: '更换日期、时间或服务人员',
    ca: 'Canvia dia, hora o professional',
  },
} satisfies Texts;
