/*
 * Asks for an update when the installed version no longer works with the account, and holds the
 * store addresses to get it from.
 */
import type { Text, Texts } from './Texts';

/**
 * Repeats one address under all four languages, so that it can be looked up like a translated
 * text: the Chinese entry equals the Spanish one.
 */
const everywhere = (address: string): Text => ({ es: address, en: address, zh: address, ca: address });

export const tandrel = {
  tandrel_version: {
    es: 'Hay una versión nueva',
    en: 'There is a new version',
    zh: '有新版本',
    ca: 'Hi ha una versió nova',
  },
  tandrel_version_text: {
    es: 'Esta versión ya no funciona con tu cuenta. Actualízala para seguir; tus datos te esperan.',
    en: 'This one no longer works with your account. Update it to carry on; your data is waiting.',
    zh: '当前版本已无法使用您的账户。请更新后继续，您的数据会保留。',
    ca: "Aquesta versió ja no funciona amb el teu compte. Actualitza-la per continuar; les teves dades t'esperen.",
  },
  // The addresses in the stores are assumed from the application's identifier.
  tandrel_ios_url: everywhere('https://apps.apple.com/app/tandrel'),
  tandrel_android_url: everywhere('https://play.google.com/store/apps/details?id=app.tandrel'),
} satisfies Texts;
