import type { Texts } from '@/foundation/texts/Texts';

/** Apart from `workstation`, which comes with the printers. */
export const workstationTasks = {
  workstation_task_status_pending: { es: 'Pendiente', en: 'Pending', zh: '待处理', ca: 'Pendent' },
  workstation_task_status_pending_description: {
    es: 'Nadie lo ha empezado todavía.',
    en: 'Nobody has started it yet.',
    zh: '还没有人开始处理。',
    ca: 'Encara no ho ha començat ningú.',
  },
  workstation_task_status_preparing: { es: 'En preparación', en: 'In preparation', zh: '处理中', ca: 'En preparació' },
  workstation_task_status_preparing_description: {
    es: 'Alguien lo está preparando.',
    en: 'Somebody is working on it.',
    zh: '正在处理。',
    ca: 'Algú ho està preparant.',
  },
  workstation_task_status_completed: { es: 'Terminado', en: 'Done', zh: '已完成', ca: 'Acabat' },
  workstation_task_status_completed_description: {
    es: 'Ya no queda nada por hacer.',
    en: 'Nothing is left to do.',
    zh: '已全部完成。',
    ca: 'Ja no queda res per fer.',
  },
  workstation_task_status_canceled: { es: 'Cancelado', en: 'Canceled', zh: '已取消', ca: 'Cancel·lat' },
  workstation_task_status_canceled_description: {
    es: 'Ya no hace falta prepararlo.',
    en: 'It is no longer needed.',
    zh: '已无需处理。',
    ca: 'Ja no cal preparar-ho.',
  },
} satisfies Texts;
