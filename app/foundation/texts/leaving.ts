import type { Texts } from './Texts';

/** Before somebody deletes her account. */
export const leaving = {
  leaving_title: { es: 'Eliminar la cuenta', en: 'Delete account', zh: '删除账户', ca: 'Elimina el compte' },
  leaving_words: {
    es: 'borrar baja darse de baja cerrar',
    en: 'remove close cancel erase',
    zh: '注销 关闭',
    ca: 'esborrar baixa tancar',
  },
  leaving_question: {
    es: '¿Eliminar tu cuenta para siempre?',
    en: 'Delete your account for good?',
    zh: '永久删除您的账户？',
    ca: 'Vols eliminar el teu compte per sempre?',
  },
  leaving_goes: {
    es: 'Se borran tu acceso en todos los dispositivos, tus PIN, tu foto, tu correo, tu teléfono y tus tarjetas.',
    en: 'Your sign-in on all devices, your PINs, picture, e-mail, phone and cards are deleted.',
    zh: '您在所有设备上的登录、PIN、照片、邮箱、电话和银行卡都将被删除。',
    ca: 'S’esborren el teu accés a tots els dispositius, els teus PIN, la foto, el correu, el telèfon i les targetes.',
  },
  leaving_stays: {
    es: 'Las ventas y facturas del negocio se conservan, sin tu nombre. Si eras su administrador, lo será el responsable más antiguo.',
    en: 'The business keeps its sales and invoices, without your name. If you were its administrator, its longest-serving manager takes over.',
    zh: '店铺的销售和发票会保留，但不再显示您的姓名。如果您是管理员，将由任职最久的经理接任。',
    ca: 'Les vendes i factures del negoci es conserven, sense el teu nom. Si n’eres l’administrador, ho serà el responsable més antic.',
  },
  leaving_email: {
    es: 'Escribe tu correo para confirmarlo',
    en: 'Type your e-mail to confirm',
    zh: '输入您的邮箱以确认',
    ca: 'Escriu el teu correu per confirmar-ho',
  },
  leaving_email_wrong: {
    es: 'Este no es el correo de tu cuenta',
    en: 'This is not the e-mail of your account',
    zh: '这不是您账户的邮箱',
    ca: 'Aquest no és el correu del teu compte',
  },
  leaving_sales_wait: {
    es: 'En este dispositivo hay ventas cobradas que aún no se han enviado. Conéctalo a internet y vuelve a intentarlo después.',
    en: 'Paid sales on this device have not been sent yet. Connect it to the internet, then try again.',
    zh: '此设备上有已付款的销售尚未上传。请连接网络后重试。',
    ca: 'En aquest dispositiu hi ha vendes cobrades que encara no s’han enviat. Connecta’l a internet i torna-ho a provar.',
  },
  leaving_manager: {
    es: 'Eres la única persona que lleva %name%. Nombra antes a otro responsable.',
    en: 'Nobody else manages %name%. Make a colleague its manager first.',
    zh: '只有您管理%name%。请先指定另一位经理。',
    ca: 'Ets l’única persona que porta %name%. Nomena abans un altre responsable.',
  },
} satisfies Texts;
