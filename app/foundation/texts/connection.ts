/*
 * Tells people that something failed and what they can do about it, with a different remedy for
 * each kind of failure.
 */
import type { Texts } from './Texts';

/**
 * The title and subtitle form one message, while connection_generic_error says it all in a single
 * text for places without a title. connection_error_later only asks for patience and does not
 * blame the network. connection_device_full concerns storage on the device, so it asks for free
 * space instead of a connection check.
 */
export const connection = {
  connection_generic_error: {
    es: 'No se ha podido completar. Comprueba la conexión e inténtalo de nuevo.',
    en: 'That did not work. Check the connection and try again.',
    zh: '操作未完成，请检查网络后重试。',
    ca: "No s'ha pogut completar. Comprova la connexió i torna-ho a provar.",
  },
  connection_error_title: {
    es: 'Algo no ha ido bien',
    en: 'Something went wrong',
    zh: '出了点问题',
    ca: 'Alguna cosa no ha anat bé',
  },
  connection_error_subtitle: {
    es: 'No hemos podido obtener respuesta. Comprueba la conexión y vuelve a intentarlo.',
    en: 'There was no answer. Check the connection and try again.',
    zh: '未收到响应，请检查网络后重试。',
    ca: 'No hem pogut obtenir resposta. Comprova la connexió i torna-ho a provar.',
  },
  connection_error_later: {
    es: 'Espera un momento y vuelve a intentarlo.',
    en: 'Wait a moment and try again.',
    zh: '请稍后重试。',
    ca: 'Espera un moment i torna-ho a provar.',
  },
  connection_device_full: {
    es: 'Este dispositivo no ha podido guardarlo. Libera espacio y vuelve a intentarlo.',
    en: 'This device could not store that. Free some space and try again.',
    zh: '此设备未能保存。请释放存储空间后重试。',
    ca: 'Aquest dispositiu no ho ha pogut desar. Allibera espai i torna-ho a provar.',
  },
  connection_none: { es: 'Sin conexión', en: 'No connection', zh: '没有网络连接', ca: 'Sense connexió' },
} satisfies Texts;
