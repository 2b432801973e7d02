/*
 * Shown wording for a start without a network, promising to continue unaided once there is a
 * connection.
 */
import type { Texts } from './Texts';

/**
 * Only the English text here names the program, so a new name affects that wording alone.
 */
export const splash = {
  splash_offline_title: { es: 'Sin conexión', en: 'You are offline', zh: '没有网络连接', ca: 'Sense connexió' },
  splash_offline_text: {
    es: 'Conéctate a internet. En cuanto haya red, seguimos solos.',
    en: 'Connect to the internet. Tandrel carries on by itself as soon as there is a network.',
    zh: '请连接网络。恢复后会自动继续。',
    ca: "Connecta't a internet. Quan hi hagi xarxa, continuarem sols.",
  },
} satisfies Texts;
