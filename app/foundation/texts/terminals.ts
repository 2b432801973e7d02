/*
 * Words the screens where card terminals are listed and one is chosen for this device, along with
 * the processing accounts and the numbers that identify the device. Several texts lean on the one
 * shown next to them, so they have to be changed together.
 */
import type { Texts } from './Texts';

/**
 * `terminals_words` is a list of other names for a terminal, not a sentence. Commas part them in
 * Spanish, English and Catalan, but spaces in Chinese, so splitting at commas alone would leave
 * the Chinese as one piece. `terminals_empty` means that there are no terminals at all,
 * `terminals_none_here` that none can be used in this place. `terminals_no_merchant` is feminine
 * in Spanish because it stands for an account ("cuenta"); it would be wrong for a terminal.
 * `terminals_information_text` speaks of "these numbers", so it belongs beside the serial number
 * and the identifier.
 */
export const terminals = {
  terminals_title: { es: 'Terminales de tarjeta', en: 'Card terminals', zh: '刷卡终端', ca: 'Terminals de targeta' },
  terminals_subtitle: {
    es: 'Cuáles hay y cuál usa este dispositivo',
    en: 'Which there are, and which one this device uses',
    zh: '查看终端并选择本设备使用的终端',
    ca: 'Quins hi ha i quin fa servir aquest dispositiu',
  },
  terminals_words: {
    es: 'datáfono, TPV, lector, tarjeta',
    en: 'card reader, machine, pinpad',
    zh: '刷卡机 读卡器 POS',
    ca: 'datàfon, TPV, lector, targeta',
  },
  terminals_empty: {
    es: 'Aún no hay terminales',
    en: 'No card terminals yet',
    zh: '尚无刷卡终端',
    ca: 'Encara no hi ha terminals',
  },
  terminals_empty_text: {
    es: 'Tu procesador de pagos los da de alta, y aparecen aquí.',
    en: 'Your card processor sets them up, and they appear here.',
    zh: '支付服务商开通后，终端会显示在这里。',
    ca: "El teu processador de pagaments els dona d'alta i apareixen aquí.",
  },
  terminals_add: { es: 'Nuevo terminal', en: 'New terminal', zh: '新建终端', ca: 'Terminal nou' },
  terminals_all: { es: 'Todos los terminales', en: 'All terminals', zh: '全部终端', ca: 'Tots els terminals' },
  terminals_own: {
    es: 'Este dispositivo usa',
    en: 'This device uses',
    zh: '本设备使用',
    ca: 'Aquest dispositiu fa servir',
  },
  terminals_choose: { es: 'Elige un terminal', en: 'Choose a terminal', zh: '选择终端', ca: 'Tria un terminal' },
  terminals_choose_text: {
    es: 'Así no hace falta buscarlo en cada cobro.',
    en: 'So that nobody has to look for it at each payment.',
    zh: '这样每次收款时无需再选择。',
    ca: 'Així no cal buscar-lo a cada cobrament.',
  },
  terminals_bound: {
    es: 'Va con este dispositivo',
    en: 'Belongs to this device',
    zh: '与本设备绑定',
    ca: 'Va amb aquest dispositiu',
  },
  terminals_none_here: {
    es: 'Ningún terminal sirve aquí',
    en: 'No terminal can be used here',
    zh: '此处没有可用终端',
    ca: 'Cap terminal serveix aquí',
  },
  terminals_display: {
    es: 'Pantalla para clientes',
    en: 'Customer display',
    zh: '顾客显示屏',
    ca: 'Pantalla per a clients',
  },
  terminals_device: { es: 'Dispositivo de cobro', en: 'Payment device', zh: '收款设备', ca: 'Dispositiu de cobrament' },
  terminals_merchants: {
    es: 'Cuentas de cobro con tarjeta',
    en: 'Card processing accounts',
    zh: '刷卡收款账户',
    ca: 'Comptes de cobrament amb targeta',
  },
  terminals_no_merchant: { es: 'Ninguna', en: 'None', zh: '无', ca: 'Cap' },
  terminals_information: {
    es: 'Datos de este dispositivo',
    en: 'About this device',
    zh: '本设备信息',
    ca: "Dades d'aquest dispositiu",
  },
  terminals_information_text: {
    es: 'Quien configure el terminal te pedirá uno de estos números.',
    en: 'Whoever sets up the terminal will ask for one of these numbers.',
    zh: '设置终端时会需要以下号码。',
    ca: "Qui configuri el terminal et demanarà un d'aquests números.",
  },
  terminals_serial: { es: 'Número de serie', en: 'Serial number', zh: '序列号', ca: 'Número de sèrie' },
  terminals_device_id: { es: 'Identificador', en: 'Identifier', zh: '设备标识', ca: 'Identificador' },
} satisfies Texts;
