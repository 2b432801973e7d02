import type { Texts } from './Texts';

/** What a customer reads at a kiosk from the first touch to the menu. */
export const kioskVisit = {
  kiosk_touch: { es: 'Toca para pedir', en: 'Touch to order', zh: '点触屏幕开始点单', ca: 'Toca per demanar' },
  kiosk_closed: {
    es: 'Ahora mismo no se puede pedir aquí',
    en: 'You can’t order here right now',
    zh: '此处暂时无法点单',
    ca: 'Ara mateix no es pot demanar aquí',
  },
  kiosk_closed_text: {
    es: 'Pide en el mostrador, por favor.',
    en: 'Please order at the counter.',
    zh: '请到柜台点单。',
    ca: 'Demana al taulell, si us plau.',
  },
  kiosk_where: {
    es: '¿Dónde lo vas a disfrutar?',
    en: 'Where will you enjoy it?',
    zh: '您想在哪里享用？',
    ca: 'On ho gaudiràs?',
  },
  kiosk_language: { es: '¿En qué idioma?', en: 'Which language?', zh: '请选择语言', ca: 'En quin idioma?' },
  kiosk_skip: { es: 'Omitir', en: 'Skip', zh: '跳过', ca: 'Omet' },
  kiosk_enter_phone_title: {
    es: '¿Cuál es tu número de teléfono?',
    en: 'What’s your phone number?',
    zh: '您的电话号码是多少？',
    ca: 'Quin és el teu número de telèfon?',
  },
  kiosk_know_you: {
    es: 'Así te reconocemos la próxima vez.',
    en: 'So we know you next time.',
    zh: '下次光临时我们就能认出您。',
    ca: 'Així et reconeixerem la propera vegada.',
  },
  kiosk_which_one: { es: '¿Quién eres?', en: 'Which one are you?', zh: '您是哪一位？', ca: 'Qui ets?' },
  kiosk_somebody_else: { es: 'Otra persona', en: 'Somebody else', zh: '都不是', ca: 'Una altra persona' },
  kiosk_enter_name_title: {
    es: '¿Cómo te llamas?',
    en: 'What’s your name?',
    zh: '怎么称呼您？',
    ca: 'Com et dius?',
  },
  kiosk_enter_name_text: {
    es: 'Te llamaremos cuando esté listo.',
    en: 'We’ll call it when your order is ready.',
    zh: '餐点备好后我们会叫您。',
    ca: "T'avisarem quan estigui a punt.",
  },
  kiosk_name: { es: 'Nombre', en: 'Name', zh: '姓名', ca: 'Nom' },
  kiosk_enter_email_title: {
    es: '¿Cuál es tu correo electrónico?',
    en: 'What’s your email?',
    zh: '您的电子邮箱是什么？',
    ca: 'Quin és el teu correu electrònic?',
  },
  kiosk_welcome: { es: '¡Hola, %name%!', en: 'Hello, %name%!', zh: '%name%，您好！', ca: 'Hola, %name%!' },
  kiosk_welcome_you: { es: '¡Hola!', en: 'Hello!', zh: '您好！', ca: 'Hola!' },
  kiosk_start: { es: 'Empezar a pedir', en: 'Start your order', zh: '开始点单', ca: 'Comença a demanar' },
  kiosk_still_there: {
    es: '¿Sigues ahí?',
    en: 'Are you still there?',
    zh: '您还在吗？',
    ca: 'Encara hi ets?',
  },
  kiosk_still_there_text: {
    es: 'Borraremos tu pedido en %seconds% segundos.',
    en: 'We’ll clear your order in %seconds% seconds.',
    zh: '您的订单将在 %seconds% 秒后清除。',
    ca: "Esborrarem la teva comanda d'aquí a %seconds% segons.",
  },
  kiosk_still_here: { es: 'Sí, seguir', en: 'Yes, keep going', zh: '还在，继续', ca: 'Sí, continua' },
  kiosk_start_over: { es: 'Empezar de nuevo', en: 'Start over', zh: '重新开始', ca: 'Torna a començar' },
  kiosk_flow_skip_selection: { es: 'No, gracias', en: 'No, thanks', zh: '不需要，谢谢', ca: 'No, gràcies' },
  kiosk_choose: { es: 'Elegir', en: 'Choose', zh: '选择', ca: 'Tria' },
  kiosk_settings: { es: 'Ajustes', en: 'Settings', zh: '设置', ca: 'Configuració' },
} satisfies Texts;
