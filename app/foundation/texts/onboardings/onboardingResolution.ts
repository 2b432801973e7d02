import type { Texts } from '../Texts';

/** The page that closes every onboarding. */
export const onboardingResolution = {
  onboarding_resolution_title: { es: 'Todo listo', en: 'All set', zh: '准备就绪', ca: 'Tot a punt' },
  onboarding_resolution_business: {
    es: '%name% ya puede abrir',
    en: '%name% can open now',
    zh: '%name%可以营业了',
    ca: '%name% ja pot obrir',
  },
  onboarding_resolution_person: {
    es: 'Te damos la bienvenida, %name%',
    en: 'Welcome, %name%',
    zh: '欢迎，%name%',
    ca: 'Et donem la benvinguda, %name%',
  },
  onboarding_resolution_text: {
    es: 'Lo siguiente: qué vendes y a qué precio.',
    en: 'Next: what you sell, and for how much.',
    zh: '下一步：设置销售内容和价格。',
    ca: 'El següent: què vens i a quin preu.',
  },
  onboarding_resolution_more: {
    es: 'Cuando tengas un momento',
    en: 'When you have a moment',
    zh: '有空时可以完成',
    ca: 'Quan tinguis un moment',
  },
  onboarding_resolution_hours: {
    es: 'Horario de apertura',
    en: 'Opening hours',
    zh: '营业时间',
    ca: "Horari d'obertura",
  },
  onboarding_resolution_items: { es: 'Qué vendes', en: 'What you sell', zh: '销售内容', ca: 'Què vens' },
  onboarding_resolution_same: {
    es: 'La misma que la del negocio',
    en: 'Same as the business address',
    zh: '与店铺地址相同',
    ca: 'La mateixa que la del negoci',
  },
  onboarding_resolution_bank: { es: 'Cuenta bancaria', en: 'Bank account', zh: '银行账户', ca: 'Compte bancari' },
  onboarding_resolution_owners: { es: 'Propietarios', en: 'Owners', zh: '所有者', ca: 'Propietaris' },
  onboarding_resolution_missing: { es: 'Sin indicar', en: 'Not given yet', zh: '尚未填写', ca: 'Sense indicar' },
  onboarding_resolution_given: { es: 'Listo', en: 'Done', zh: '已完成', ca: 'Fet' },
  onboarding_resolution_begin: { es: 'Empezar', en: 'Get going', zh: '开始使用', ca: 'Comença' },
} satisfies Texts;
