import type { Texts } from './Texts';

/** About the application itself. */
export const version = {
  version_title: { es: 'Versión', en: 'Version', zh: '版本', ca: 'Versió' },
  version_number: {
    es: 'Versión %version% (%build%)',
    en: 'Version %version% (%build%)',
    zh: '版本 %version%（%build%）',
    ca: 'Versió %version% (%build%)',
  },
  version_rights: {
    es: '© %year% %name%. Todos los derechos reservados.',
    en: '© %year% %name%. All rights reserved.',
    zh: '© %year% %name%。保留所有权利。',
    ca: '© %year% %name%. Tots els drets reservats.',
  },
  version_copy: { es: 'Copiar para soporte', en: 'Copy for support', zh: '复制给客服', ca: 'Copia per al suport' },
  version_copy_text: {
    es: 'Versión y dispositivo, sin datos tuyos',
    en: 'Version and device, nothing about you',
    zh: '版本和设备信息，不含个人资料',
    ca: 'Versió i dispositiu, sense dades teves',
  },
  version_copied: { es: 'Copiado', en: 'Copied', zh: '已复制', ca: 'Copiat' },
} satisfies Texts;
