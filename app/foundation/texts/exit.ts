/*
 * Explains what happens when a device gives up its job: it opens the person's own account instead.
 * The question comes in two wordings, each with its own button: mode speaks of a till, station of
 * any other job.
 */
import type { Texts } from './Texts';

/**
 * Title and button of a pair belong together, since the button repeats what the title says will
 * stop.
 */
export const exit = {
  exit_mode: {
    es: 'Usar este dispositivo para otra cosa',
    en: 'Use this device for something else',
    zh: '将此设备用于其他用途',
    ca: 'Fes servir aquest dispositiu per a una altra cosa',
  },
  exit_mode_dialog_title: {
    es: 'El dispositivo dejará de ser una caja y se abrirá tu propia cuenta.',
    en: 'This device will stop being a till and open your own account.',
    zh: '此设备将不再用作收银台，并打开您自己的账户。',
    ca: "El dispositiu deixarà de ser una caixa i s'obrirà el teu propi compte.",
  },
  exit_mode_dialog_confirm: {
    es: 'Dejar de ser caja',
    en: 'Stop being a till',
    zh: '停用收银台',
    ca: 'Deixa de ser caixa',
  },
  exit_station_dialog_title: {
    es: 'El dispositivo dejará esta función y se abrirá tu propia cuenta.',
    en: 'This device will stop doing this job and open your own account.',
    zh: '此设备将结束当前用途，并打开您自己的账户。',
    ca: "El dispositiu deixarà aquesta funció i s'obrirà el teu propi compte.",
  },
  exit_station_dialog_confirm: { es: 'Dejar la función', en: 'Stop this job', zh: '结束用途', ca: 'Deixa la funció' },
} satisfies Texts;
