import type { Texts } from '@/foundation/texts/Texts';

/** What the screen at a wash tunnel says. */
export const tunnelStation = {
  workstation_tunnel_empty_title: {
    es: 'No espera ningún coche',
    en: 'No car is waiting',
    zh: '没有等待的车辆',
    ca: 'No espera cap cotxe',
  },
  workstation_tunnel_empty_text: {
    es: 'Los lavados aparecen aquí en cuanto se pagan. Los de otros días se buscan por el pedido o la matrícula.',
    en: 'Washes show up here as soon as they are paid. Look up those of other days by order or plate.',
    zh: '付款后，洗车任务会立即显示在这里。其他日期的任务可按订单或车牌查找。',
    ca: "Els rentats apareixen aquí de seguida que es paguen. Els d'altres dies es busquen per la comanda o la matrícula.",
  },
  workstation_tunnel_older: {
    es: 'Además esperan %count% de antes: búscalos por el pedido o la matrícula.',
    en: '%count% from earlier are waiting too: look them up by order or plate.',
    zh: '另有 %count% 个较早的任务仍在等待：请按订单或车牌查找。',
    ca: "A més n'esperen %count% d'abans: busca'ls per la comanda o la matrícula.",
  },
  workstation_tunnel_search: {
    es: 'Pedido o matrícula',
    en: 'Order or plate',
    zh: '订单或车牌',
    ca: 'Comanda o matrícula',
  },
  workstation_tunnel_search_not_found: {
    es: 'No hay ningún lavado pendiente para %value%',
    en: 'No wash is waiting for %value%',
    zh: '%value% 没有待洗任务',
    ca: 'No hi ha cap rentat pendent per a %value%',
  },
  workstation_tunnel_search_done: {
    es: 'Ya se lavó: %date%',
    en: 'Already washed: %date%',
    zh: '已洗过：%date%',
    ca: 'Ja es va rentar: %date%',
  },
  workstation_tunnel_search_failed: {
    es: 'No se ha podido buscar. Inténtalo otra vez.',
    en: 'The search did not work. Try again.',
    zh: '搜索失败，请重试。',
    ca: "No s'ha pogut buscar. Torna-ho a provar.",
  },
  workstation_tunnel_search_found_title: {
    es: '¿Qué lavado es?',
    en: 'Which wash is it?',
    zh: '是哪一个洗车任务？',
    ca: 'Quin rentat és?',
  },
  workstation_tunnel_search_found_text: {
    es: 'Este coche tiene varios pendientes.',
    en: 'Several are waiting for this car.',
    zh: '这辆车有多个待洗任务。',
    ca: 'Aquest cotxe en té uns quants de pendents.',
  },
  workstation_tunnel_by_hand: {
    es: 'Elige este programa en el cuadro del túnel: aún no se sabe qué salidas activa.',
    en: 'Choose this program at the tunnel’s own panel: nobody has said yet which outputs it uses.',
    zh: '尚未设置该程序使用的输出，请在隧道控制面板上选择程序。',
    ca: 'Tria aquest programa al quadre del túnel: encara no se sap quines sortides activa.',
  },
  workstation_tunnel_start: { es: 'Lavar', en: 'Wash', zh: '洗车', ca: 'Renta' },
  workstation_tunnel_start_now: {
    es: 'Empezar el lavado',
    en: 'Start the wash',
    zh: '开始洗车',
    ca: 'Comença el rentat',
  },
  workstation_tunnel_not_yet: { es: 'Ahora no', en: 'Not now', zh: '暂不', ca: 'Ara no' },
  workstation_tunnel_sending: {
    es: 'Avisando al túnel…',
    en: 'Telling the tunnel…',
    zh: '正在通知隧道…',
    ca: 'Avisant el túnel…',
  },
  workstation_tunnel_failed: {
    es: 'El túnel no ha empezado',
    en: 'The tunnel has not started',
    zh: '隧道未启动',
    ca: 'El túnel no ha començat',
  },
  workstation_tunnel_unsure: {
    es: 'El túnel no ha contestado: mira si está lavando',
    en: 'The tunnel has not answered: look whether it is washing',
    zh: '隧道没有回应：请查看是否正在洗车',
    ca: 'El túnel no ha contestat: mira si està rentant',
  },
  workstation_tunnel_again: { es: 'Enviar otra vez', en: 'Send again', zh: '重新发送', ca: 'Torna-ho a enviar' },
  workstation_tunnel_put_back: { es: 'Devolver a la cola', en: 'Put back', zh: '放回队列', ca: 'Torna a la cua' },
  workstation_tunnel_washed: { es: 'Últimos lavados', en: 'Washed last', zh: '最近已洗', ca: 'Últims rentats' },
  workstation_tunnel_runs: { es: 'Está lavando', en: 'It is washing', zh: '正在洗车', ca: 'Està rentant' },
  workstation_tunnel_no_programme: {
    es: 'No se sabe qué programa toca: no hay conexión. El coche sigue en la cola.',
    en: 'Without a connection its program is not known. The car is still waiting.',
    zh: '没有连接，无法得知洗车程序。车辆仍在等待。',
    ca: 'Sense connexió no se sap quin programa toca. El cotxe continua a la cua.',
  },
  workstation_tunnel_unreachable: {
    es: 'El túnel no está listo. Toca para probar otra vez.',
    en: 'The tunnel is not ready. Tap to try again.',
    zh: '隧道尚未就绪。点按重试。',
    ca: 'El túnel no està a punt. Toca per tornar-ho a provar.',
  },
  workstation_tunnel_browser: {
    es: 'Un navegador no llega al túnel. Usa un dispositivo con la aplicación instalada.',
    en: 'A browser cannot reach the tunnel. Use a device with the application installed.',
    zh: '浏览器无法连接隧道。请使用安装了本应用的设备。',
    ca: "Un navegador no arriba al túnel. Fes servir un dispositiu amb l'aplicació instal·lada.",
  },
} satisfies Texts;
