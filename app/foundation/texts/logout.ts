/*
 * Words for asking whether to sign out on this device, with warnings for the two situations in
 * which that has consequences: no network, and sales that are still unsent.
 */
import type { Texts } from './Texts';

/**
 * logout_sales_wait ends with its own question, so it replaces logout_account; shown together they
 * would ask twice. logout_no_network only warns and asks nothing, so it needs a question beside
 * it. The text on waiting sales promises that they go out after a later sign-in by the team, which
 * holds only while signing out keeps them on the device.
 */
export const logout = {
  logout_action: { es: 'Cerrar sesión', en: 'Sign out', zh: '退出登录', ca: 'Tanca la sessió' },
  logout_account: {
    es: '¿Cerrar la sesión en este dispositivo?',
    en: 'Sign out on this device?',
    zh: '要在此设备上退出登录吗？',
    ca: 'Vols tancar la sessió en aquest dispositiu?',
  },
  logout_no_network: {
    es: 'No hay red, y sin ella ningún PIN vuelve a abrir este dispositivo, tampoco el tuyo.',
    en: 'There is no network, and without it no PIN opens this device again, not even yours.',
    zh: '目前没有网络。没有网络时，任何 PIN 码都无法再次打开此设备，包括您自己的。',
    ca: 'No hi ha xarxa, i sense ella cap PIN torna a obrir aquest dispositiu, tampoc el teu.',
  },
  logout_stay: { es: 'Seguir', en: 'Stay', zh: '留下', ca: 'Continua' },
  logout_sales_wait: {
    es: 'Aquí quedan ventas por enviar. Saldrán cuando alguien del equipo inicie sesión con red en este dispositivo. ¿Cerrar la sesión?',
    en: 'Some sales still have to be sent from here. They will go out when somebody of the team signs in on this device with a network. Sign out?',
    zh: '此设备上还有未上传的销售，需有团队成员在联网时于此设备登录后才会上传。要退出登录吗？',
    ca: "Aquí queden vendes per enviar. Sortiran quan algú de l'equip iniciï la sessió amb xarxa en aquest dispositiu. Vols tancar la sessió?",
  },
} satisfies Texts;
