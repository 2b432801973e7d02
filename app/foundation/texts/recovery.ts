import type { Texts } from './Texts';

/** What somebody reads who has forgotten her password, and of the codes that prove an address. */
export const recovery = {
  recovery_mail: {
    es: 'Elige una contraseña nueva',
    en: 'Choose a new password',
    zh: '设置新密码',
    ca: 'Tria una contrasenya nova',
  },
  recovery_mail_text: {
    es: 'Abre esta página antes de una hora:\n%link%',
    en: 'Open this page within an hour:\n%link%',
    zh: '请在一小时内打开此页面：\n%link%',
    ca: "Obre aquesta pàgina abans d'una hora:\n%link%",
  },
  recovery_title: {
    es: 'Una contraseña nueva',
    en: 'A new password',
    zh: '新密码',
    ca: 'Una contrasenya nova',
  },
  recovery_length: {
    es: 'Al menos 8 caracteres',
    en: 'At least 8 characters',
    zh: '至少 8 个字符',
    ca: 'Almenys 8 caràcters',
  },
  recovery_save: {
    es: 'Guardar la contraseña',
    en: 'Save the password',
    zh: '保存密码',
    ca: 'Desa la contrasenya',
  },
  recovery_saved: { es: 'Guardada.', en: 'It is saved.', zh: '已保存。', ca: 'Desada.' },
  recovery_sign_in: { es: 'Iniciar sesión', en: 'Sign in', zh: '登录', ca: 'Inicia sessió' },
  recovery_expired: {
    es: 'Este enlace ya se ha usado o ha caducado. Pide otro.',
    en: 'This link was used or has expired. Ask for another one.',
    zh: '此链接已使用或已过期，请重新申请。',
    ca: 'Aquest enllaç ja s’ha fet servir o ha caducat. Demana’n un altre.',
  },
  recovery_code: {
    es: 'Tu código para Tandrel',
    en: 'Your code for Tandrel',
    zh: '您的 Tandrel 验证码',
    ca: 'El teu codi per a Tandrel',
  },
} satisfies Texts;
