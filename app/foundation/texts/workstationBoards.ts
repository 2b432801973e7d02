import type { Texts } from './Texts';

/** What the screens of kitchens and status boards say. */
export const workstationBoards = {
  workstation_settings: { es: 'Ajustes', en: 'Settings', zh: '设置', ca: 'Configuració' },
  workstation_history: { es: 'Historial', en: 'History', zh: '历史记录', ca: 'Historial' },
  workstation_waiting_title: {
    es: 'Esperando la conexión',
    en: 'Waiting for the connection',
    zh: '正在等待连接',
    ca: 'Esperant la connexió',
  },
  workstation_waiting_text: {
    es: 'En cuanto vuelva, aparecerá aquí todo lo que haya.',
    en: 'As soon as it is back, everything shows up here by itself.',
    zh: '连接恢复后，所有内容会自动显示在这里。',
    ca: 'Tan bon punt torni, apareixerà aquí tot el que hi hagi.',
  },
  workstation_offline: {
    es: 'Sin conexión: puede que falten pedidos nuevos',
    en: 'No connection: new orders may be missing',
    zh: '无连接：可能缺少新订单',
    ca: 'Sense connexió: pot ser que hi faltin comandes noves',
  },
  workstation_sound_off: {
    es: 'Toca aquí para oír los pedidos nuevos',
    en: 'Tap here to hear new orders',
    zh: '点按此处开启新订单提示音',
    ca: 'Toca aquí per sentir les comandes noves',
  },
  workstation_gone_title: {
    es: 'Esta pantalla ya no está en el negocio',
    en: 'The business no longer has this screen',
    zh: '此屏幕已从商家中移除',
    ca: 'Aquesta pantalla ja no és al negoci',
  },
  workstation_gone_text: {
    es: 'Alguien la ha eliminado. En los ajustes puedes usar el dispositivo para otra cosa.',
    en: 'Somebody has deleted it. In the settings you can use the device for something else.',
    zh: '有人已将其删除。您可以在设置中将设备用于其他用途。',
    ca: "Algú l'ha eliminada. A la configuració pots fer servir el dispositiu per a una altra cosa.",
  },
  workstation_not_saved: {
    es: 'No se ha guardado. Inténtalo otra vez.',
    en: 'That was not saved. Try again.',
    zh: '未能保存，请重试。',
    ca: "No s'ha desat. Torna-ho a provar.",
  },
  workstation_kitchen_empty_title: {
    es: 'Todo está servido',
    en: 'Everything is served',
    zh: '全部已出餐',
    ca: 'Tot està servit',
  },
  workstation_kitchen_empty_text: {
    es: 'Los pedidos aparecen aquí en cuanto se hacen. Qué artículos llegan se elige en su puesto.',
    en: 'Orders show up here as soon as they are made. Its station says which items come here.',
    zh: '下单后，订单会立即显示在这里。可在工位中选择哪些商品会显示。',
    ca: 'Les comandes apareixen aquí de seguida que es fan. Quins articles hi arriben es tria al seu lloc.',
  },
  workstation_task_empty_title: { es: 'No hay tareas', en: 'No tasks', zh: '没有任务', ca: 'No hi ha tasques' },
  workstation_task_empty_text: {
    es: 'Aquí verás lo que hay que hacer con cada pedido.',
    en: 'Here you will see what has to be done for each order.',
    zh: '您将在这里看到每个订单需要完成的工作。',
    ca: 'Aquí veuràs què cal fer amb cada comanda.',
  },
  workstation_all_done: { es: 'Todo listo', en: 'All done', zh: '全部完成', ca: 'Tot fet' },
  workstation_start: { es: 'Empezar', en: 'Start', zh: '开始', ca: 'Comença' },
  workstation_recall: { es: 'Recuperar', en: 'Bring back', zh: '重新处理', ca: 'Recupera' },
  workstation_kitchen_list_title: {
    es: 'Historial de cocina',
    en: 'Kitchen history',
    zh: '厨房历史记录',
    ca: 'Historial de cuina',
  },
  workstation_kitchen_list_empty_title: {
    es: 'Aún no se ha terminado nada',
    en: 'Nothing has been finished yet',
    zh: '尚未完成任何任务',
    ca: 'Encara no s’ha acabat res',
  },
  workstation_kitchen_list_empty_text: {
    es: 'Lo que terminéis quedará aquí, por si hay que repetirlo.',
    en: 'What you finish stays here, in case it is needed again.',
    zh: '完成的任务会保留在这里，以便需要时重新处理。',
    ca: 'El que acabeu quedarà aquí, per si cal repetir-ho.',
  },
  workstation_order_status_ready: { es: 'Listos', en: 'Ready', zh: '可取餐', ca: 'A punt' },
  workstation_order_status_in_progress: {
    es: 'En preparación',
    en: 'Being prepared',
    zh: '准备中',
    ca: 'En preparació',
  },
  workstation_order_status_empty_ready_text: {
    es: 'Avisamos aquí cuando tu pedido esté listo',
    en: 'We tell you here when your order is ready',
    zh: '您的订单备好后，我们会在此通知',
    ca: 'Avisem aquí quan la teva comanda estigui a punt',
  },
  workstation_order_status_empty_title: { es: '¡Bienvenidos!', en: 'Welcome!', zh: '欢迎光临！', ca: 'Benvinguts!' },
  workstation_order_status_empty_text: {
    es: 'Ahora mismo no preparamos ningún pedido',
    en: 'No orders are being prepared right now',
    zh: '目前没有正在准备的订单',
    ca: 'Ara mateix no preparem cap comanda',
  },
} satisfies Texts;
