import type { Texts } from '../Texts';

/** Connecting the account at Azul, which Dominican businesses have. */
export const azulAccount = {
  azul_connect: { es: 'Conectar', en: 'Connect', zh: '连接', ca: 'Connecta' },
  azul_first_key: { es: 'Clave Auth1', en: 'Auth1 key', zh: 'Auth1 密钥', ca: 'Clau Auth1' },
  azul_second_key: { es: 'Clave Auth2', en: 'Auth2 key', zh: 'Auth2 密钥', ca: 'Clau Auth2' },
  azul_keys_text: {
    es: 'Azul te da estos datos con tu contrato de comercio electrónico. Van directos a Azul y no se muestran a nadie.',
    en: 'Azul gives you these with your contract for online sales. They go straight to Azul and are shown to nobody.',
    zh: '这些信息由 Azul 随线上收款合同提供，将直接发送给 Azul，不会向任何人显示。',
    ca: 'Azul et dona aquestes dades amb el contracte de comerç electrònic. Van directes a Azul i no es mostren a ningú.',
  },
  azul_not_connected: {
    es: 'Azul no está conectado aquí: no se ha guardado nada.',
    en: 'Azul is not connected here: nothing was kept.',
    zh: '此处未连接 Azul：未保存任何信息。',
    ca: "Azul no està connectat aquí: no s'ha desat res.",
  },
  azul_wrong: {
    es: 'Azul no conoce este número de comercio',
    en: 'Azul does not know this merchant number',
    zh: 'Azul 没有此商户号',
    ca: 'Azul no coneix aquest número de comerç',
  },
} satisfies Texts;
