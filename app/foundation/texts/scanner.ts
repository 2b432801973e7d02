/*
 * Gives the scanner its wording in two places: the question asked when a code fits several items,
 * and the settings for how a device reads codes. The two are linked, because finding items by a
 * part of their code is what can turn up more than one candidate. Longer explanations sit in a
 * `_text` entry beside the label they belong to.
 */
import type { Texts } from './Texts';

/**
 * A label with 4567 is part of both 1234567 and 9994567, which is the kind of case
 * `scanner_sku_best_match_select` asks about. `scanner_settings_no_camera` has no `_text` partner,
 * so a screen cannot count on finding one for each option. The broadcast option concerns scanners
 * built into the device, whose codes arrive without keyboard input and so need no active field.
 */
export const scanner = {
  scanner_sku_best_match_select: { es: '¿Cuál es?', en: 'Which one is it?', zh: '是哪一个？', ca: 'Quin és?' },
  scanner_sku_best_match_select_text: {
    es: 'Varios artículos se parecen a este código.',
    en: 'Several items come close to this code.',
    zh: '有几件商品与此条码相近。',
    ca: "Diversos articles s'assemblen a aquest codi.",
  },
  scanner_settings: { es: 'Lector de códigos', en: 'Code scanner', zh: '扫码器', ca: 'Lector de codis' },
  scanner_settings_subtitle: {
    es: 'Cómo lee códigos este dispositivo',
    en: 'How this device reads codes',
    zh: '此设备如何读取条码',
    ca: 'Com llegeix codis aquest dispositiu',
  },
  scanner_settings_best_match: {
    es: 'Buscar también por una parte del código',
    en: 'Find items by a part of their code, too',
    zh: '也按部分条码查找商品',
    ca: 'Cerca també per una part del codi',
  },
  scanner_settings_best_match_text: {
    es: 'Útil cuando las etiquetas llevan menos cifras que el catálogo',
    en: 'Helps where labels have fewer digits than the catalog',
    zh: '适用于标签位数少于目录的情况',
    ca: 'Útil quan les etiquetes tenen menys xifres que el catàleg',
  },
  scanner_settings_no_camera: {
    es: 'Leer tarjetas y cupones con el lector, no con la cámara',
    en: 'Read cards and coupons with the scanner, not the camera',
    zh: '用扫码器而非摄像头读取卡券',
    ca: 'Llegeix targetes i cupons amb el lector, no amb la càmera',
  },
  scanner_settings_broadcast: {
    es: 'El lector va integrado en el dispositivo',
    en: 'The scanner is built into this device',
    zh: '扫码器内置于此设备',
    ca: 'El lector va integrat al dispositiu',
  },
  scanner_settings_broadcast_text: {
    es: 'Sus códigos llegan sin teclado, así que en el túnel de lavado no hace falta un campo activo',
    en: 'Its codes come without a keyboard, so a wash tunnel keeps no field ready for them',
    zh: '其条码无需键盘输入，因此洗车隧道无需保持输入框激活',
    ca: 'Els seus codis arriben sense teclat, i al túnel de rentat no cal cap camp actiu',
  },
} satisfies Texts;
