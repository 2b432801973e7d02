/*
 * Wording for passing on a link or its QR code, with a confirmation for saving and for copying.
 */
import type { Texts } from './Texts';

/**
 * Action and confirmation come in pairs: `share_qr_save` with `share_qr_save_saved`, and
 * `share_copy_link` with `share_copied`.
 */
export const share = {
  share_qr_save: { es: 'Guardar el código', en: 'Save the code', zh: '保存二维码', ca: 'Desa el codi' },
  share_qr_save_saved: { es: 'Código guardado', en: 'Code saved', zh: '二维码已保存', ca: 'Codi desat' },
  share_copy_link: { es: 'Copiar el enlace', en: 'Copy the link', zh: '复制链接', ca: "Copia l'enllaç" },
  share_copied: { es: 'Enlace copiado', en: 'Link copied', zh: '链接已复制', ca: 'Enllaç copiat' },
  share_open_in_browser: { es: 'Abrir', en: 'Open', zh: '打开', ca: 'Obre' },
  share_share: { es: 'Compartir', en: 'Share', zh: '分享', ca: 'Comparteix' },
} satisfies Texts;
