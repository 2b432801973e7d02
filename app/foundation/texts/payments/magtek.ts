import type { Texts } from '@/foundation/texts/Texts';

/** Finding a card reader beside the device. */
export const magtek = {
  magtek_unsupported_currency: {
    es: 'Este lector solo cobra en euros, dólares y libras.',
    en: 'This reader takes euros, dollars and pounds only.',
    zh: '此读卡器仅支持欧元、美元和英镑。',
    ca: 'Aquest lector només cobra en euros, dòlars i lliures.',
  },
  magtek_connect_failed: {
    es: 'El lector no responde. Enciéndelo y acércalo.',
    en: 'The reader does not answer. Switch it on and bring it closer.',
    zh: '读卡器无响应，请开机并靠近设备。',
    ca: "El lector no respon. Engega'l i acosta'l.",
  },
  magtek_select_connection: {
    es: '¿Cómo está conectado el lector?',
    en: 'How is the reader connected?',
    zh: '读卡器如何连接？',
    ca: 'Com està connectat el lector?',
  },
  magtek_connection_usb: { es: 'Por cable USB', en: 'By USB cable', zh: 'USB 数据线', ca: 'Per cable USB' },
  magtek_connection_bluetooth: { es: 'Por Bluetooth', en: 'By Bluetooth', zh: '蓝牙', ca: 'Per Bluetooth' },
  magtek_readers_ble_denied: {
    es: 'Sin permiso de Bluetooth no se puede usar el lector. Puedes darlo en los ajustes del dispositivo.',
    en: 'Without Bluetooth permission the reader cannot be used. You can give it in the settings of the device.',
    zh: '没有蓝牙权限，无法使用读卡器。请在设备设置中授权。',
    ca: 'Sense permís de Bluetooth no es pot fer servir el lector. El pots donar a la configuració del dispositiu.',
  },
  magtek_readers_choose: {
    es: '¿Qué lector es el tuyo?',
    en: 'Which reader is yours?',
    zh: '请选择您的读卡器',
    ca: 'Quin lector és el teu?',
  },
  magtek_readers_none: {
    es: 'No hay ningún lector cerca',
    en: 'There is no reader near',
    zh: '附近没有读卡器',
    ca: 'No hi ha cap lector a prop',
  },
  magtek_readers_again: { es: 'Buscar otra vez', en: 'Search again', zh: '重新搜索', ca: 'Torna a cercar' },
  magtek_readers_other: {
    es: 'Está conectado de otro modo',
    en: 'It is connected in another way',
    zh: '使用其他连接方式',
    ca: "Està connectat d'una altra manera",
  },
  magtek_not_connected: {
    es: 'El servicio que cobra con este lector no está conectado. No se ha cobrado nada.',
    en: 'The service that charges with this reader is not connected. Nothing was charged.',
    zh: '此读卡器的收款服务未连接，未扣款。',
    ca: "El servei que cobra amb aquest lector no està connectat. No s'ha cobrat res.",
  },
} satisfies Texts;
