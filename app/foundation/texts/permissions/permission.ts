/*
 * Explains to the user, in four languages, why the camera, location, notifications, photos,
 * calendar or Bluetooth are wanted. Each subject has a pair of entries, a _title that names the
 * request and a _message that gives the reason. The object is plain data; satisfies Texts checks
 * its shape at compile time and still leaves the exact key names in the inferred type.
 */
import type { Texts } from '@/foundation/texts/Texts';

/**
 * Some messages are promises about behaviour, so a change in that behaviour has to reach them in
 * all four languages: the camera is on only while it is open, and only the chosen pictures are
 * sent. A new subject needs both its _title and its _message. Catalan strings with a straight
 * apostrophe, such as T'avisarem, stand in double quotes, because a single-quoted string would end
 * at that apostrophe.
 */
export const permission = {
  permission_camera_title: { es: 'Usar la cámara', en: 'Use the camera', zh: '使用相机', ca: 'Fer servir la càmera' },
  permission_camera_message: {
    es: 'La necesitamos para leer códigos y hacer fotos. Solo se usa mientras la tienes abierta.',
    en: 'It reads codes and takes photos. It is only on while you have it open.',
    zh: '用于扫描条码和拍照，仅在您打开相机时使用。',
    ca: 'La necessitem per llegir codis i fer fotos. Només funciona mentre la tens oberta.',
  },
  permission_location_title: {
    es: 'Conocer tu ubicación',
    en: 'Know where you are',
    zh: '获取您的位置',
    ca: 'Saber on ets',
  },
  permission_location_message: {
    es: 'Así te mostramos lo que hay cerca y la ruta hasta cada dirección.',
    en: 'So that we can show what is nearby and the way to an address.',
    zh: '以便显示附近的内容和前往地址的路线。',
    ca: 'Així et mostrem què hi ha a prop i el camí fins a cada adreça.',
  },
  permission_notification_title: { es: 'Recibir avisos', en: 'Get notified', zh: '接收通知', ca: 'Rebre avisos' },
  permission_notification_message: {
    es: 'Te avisaremos de nuevas citas, pedidos y mensajes.',
    en: 'We will let you know about new appointments, orders and messages.',
    zh: '有新的预约、订单和消息时会通知您。',
    ca: "T'avisarem de cites, comandes i missatges nous.",
  },
  permission_storage_title: {
    es: 'Abrir tus fotos',
    en: 'Open your photos',
    zh: '访问您的照片',
    ca: 'Obrir les teves fotos',
  },
  permission_storage_message: {
    es: 'Para que elijas imágenes de este dispositivo. Solo se envían las que elijas.',
    en: 'So that you can choose pictures from this device. Only those you choose are sent.',
    zh: '以便从本设备选择图片，只会发送您选择的图片。',
    ca: "Perquè triïs imatges d'aquest dispositiu. Només s'envien les que triïs.",
  },
  permission_calendar_title: {
    es: 'Usar tu calendario',
    en: 'Use your calendar',
    zh: '使用您的日历',
    ca: 'Fer servir el calendari',
  },
  permission_calendar_message: {
    es: 'Para apuntar tus citas en el calendario de este dispositivo.',
    en: 'So that your appointments appear in the calendar of this device.',
    zh: '以便将您的预约添加到本设备的日历中。',
    ca: "Per apuntar les teves cites al calendari d'aquest dispositiu.",
  },
  permission_bluetooth_title: {
    es: 'Conectar por Bluetooth',
    en: 'Connect over Bluetooth',
    zh: '通过蓝牙连接',
    ca: 'Connectar per Bluetooth',
  },
  permission_bluetooth_message: {
    es: 'Para encontrar y usar impresoras y lectores cercanos.',
    en: 'To find and use printers and readers nearby.',
    zh: '用于查找和使用附近的打印机和读卡器。',
    ca: 'Per trobar i fer servir impressores i lectors propers.',
  },
} satisfies Texts;
