import type { Texts } from './Texts';

/** On the page that takes the certificate of a shop. */
export const certificate = {
  certificate_title: {
    es: 'Certificado de tu negocio',
    en: 'Certificate of your business',
    zh: '商家证书',
    ca: 'Certificat del teu negoci',
  },
  certificate_shop: {
    es: 'Certificado de %name%',
    en: 'Certificate of %name%',
    zh: '%name% 的证书',
    ca: 'Certificat de %name%',
  },
  certificate_text: {
    es: 'Firma los registros de tus ventas. Se guarda cifrado, junto con su contraseña.',
    en: 'It signs the records of your sales. It is kept encrypted, and so is its password.',
    zh: '用于签署您的销售记录。证书及其密码均加密保存。',
    ca: 'Signa els registres de les teves vendes. Es desa xifrat, juntament amb la contrasenya.',
  },
  certificate_unconnected: {
    es: 'Aquí no hay conexión con la Agencia Tributaria. Puedes empezar con la oficina de prácticas.',
    en: 'The Spanish tax office is not connected here. You can begin with the practice office.',
    zh: '此处未连接西班牙税务局。您可以先使用练习税务局。',
    ca: "Aquí no hi ha connexió amb l'Agència Tributària. Pots començar amb l'oficina de pràctiques.",
  },
  certificate_file: {
    es: 'Archivo del certificado (.p12 o .pfx)',
    en: 'Certificate file (.p12 or .pfx)',
    zh: '证书文件（.p12 或 .pfx）',
    ca: 'Fitxer del certificat (.p12 o .pfx)',
  },
  certificate_password: {
    es: 'Contraseña del certificado',
    en: 'Password of the certificate',
    zh: '证书密码',
    ca: 'Contrasenya del certificat',
  },
  certificate_send: { es: 'Enviar certificado', en: 'Send the certificate', zh: '提交证书', ca: 'Envia el certificat' },
  certificate_practice: { es: 'Sin certificado', en: 'Without a certificate', zh: '没有证书', ca: 'Sense certificat' },
  certificate_practice_text: {
    es: 'Prueba con un certificado de prácticas, que ya trae su contraseña. Lo que registre no vale ante Hacienda.',
    en: 'Practise with a practice certificate, which brings its password. What it registers counts for no tax office.',
    zh: '使用自带密码的练习证书试用。其登记内容对税务局无效。',
    ca: "Prova amb un certificat de pràctiques, que ja porta la contrasenya. El que registri no val davant d'Hisenda.",
  },
  certificate_practice_take: {
    es: 'Usar un certificado de prácticas',
    en: 'Use a practice certificate',
    zh: '使用练习证书',
    ca: 'Fes servir un certificat de pràctiques',
  },
  certificate_wrong_password: {
    es: 'La contraseña no abre este certificado.',
    en: 'The password does not open this certificate.',
    zh: '密码无法打开此证书。',
    ca: 'La contrasenya no obre aquest certificat.',
  },
  certificate_wrong_file: {
    es: 'Este archivo no es un certificado con su clave.',
    en: 'This file is no certificate with its key.',
    zh: '此文件不是带密钥的证书。',
    ca: 'Aquest fitxer no és un certificat amb la seva clau.',
  },
  certificate_expired: {
    es: 'Este certificado ha caducado.',
    en: 'This certificate has run out.',
    zh: '此证书已过期。',
    ca: 'Aquest certificat ha caducat.',
  },
  certificate_done: {
    es: 'El certificado está guardado',
    en: 'The certificate is saved',
    zh: '证书已保存',
    ca: 'El certificat està desat',
  },
  certificate_done_text: {
    es: 'Sigue en la caja: ya muestra el paso siguiente.',
    en: 'Go on at the till: it shows the next step already.',
    zh: '请回到收银台，那里已显示下一步。',
    ca: 'Continua a la caixa: ja mostra el pas següent.',
  },
  certificate_over: {
    es: 'Este enlace ya no vale',
    en: 'This link is used up',
    zh: '此链接已失效',
    ca: 'Aquest enllaç ja no val',
  },
  certificate_over_text: {
    es: 'Pide un código nuevo en la caja.',
    en: 'Ask the till for a new code.',
    zh: '请在收银台获取新的二维码。',
    ca: 'Demana un codi nou a la caixa.',
  },
} satisfies Texts;
