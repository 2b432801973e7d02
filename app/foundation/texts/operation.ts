/*
 * Words the team mode, where people get in with a PIN: entering it, leaving the mode with a
 * manager's PIN, and the page for somebody whose role allows nothing yet. That last page explains
 * whom to ask and offers the way back to the PIN.
 */
import type { Texts } from './Texts';

/**
 * The minimum of 4 digits is written into each language, so a PIN of 123 fits this message, and
 * another minimum means editing all four. A PIN that is not a manager's has its own message.
 */
export const operation = {
  operation_pin_access_title: { es: 'Acceso del equipo', en: 'Team access', zh: '团队登录', ca: "Accés de l'equip" },
  operation_pin_access_text: {
    es: 'Escribe tu PIN para empezar',
    en: 'Enter your PIN to start',
    zh: '输入 PIN 码开始工作',
    ca: 'Escriu el teu PIN per començar',
  },
  operation_pin_enter_placeholder: { es: 'PIN', en: 'PIN', zh: 'PIN 码', ca: 'PIN' },
  operation_pin_too_short: {
    es: 'El PIN tiene al menos 4 cifras',
    en: 'A PIN has at least 4 digits',
    zh: 'PIN 码至少 4 位数字',
    ca: 'El PIN té almenys 4 xifres',
  },
  operation_exit: { es: 'Salir del modo equipo', en: 'Leave team mode', zh: '退出团队模式', ca: 'Surt del mode equip' },
  operation_exit_text: {
    es: 'Escribe el PIN de un responsable',
    en: "Enter a manager's PIN",
    zh: '请输入经理的 PIN 码',
    ca: "Escriu el PIN d'un responsable",
  },
  operation_exit_not_manager: {
    es: 'Este PIN no es de un responsable',
    en: "This PIN is not a manager's",
    zh: '这不是经理的 PIN 码',
    ca: "Aquest PIN no és d'un responsable",
  },
  operation_permissions_empty_title: {
    es: 'Aún no puedes usar nada aquí',
    en: 'There is nothing here for you yet',
    zh: '您还没有可用的功能',
    ca: 'Encara no pots fer servir res aquí',
  },
  operation_permissions_empty_text: {
    es: 'Pide a un responsable que revise los permisos de tu rol.',
    en: 'Ask a manager to check what your role may do.',
    zh: '请让经理检查您角色的权限。',
    ca: 'Demana a un responsable que revisi els permisos del teu rol.',
  },
  operation_permissions_empty_action: {
    es: 'Volver al PIN',
    en: 'Back to the PIN',
    zh: '返回 PIN 码界面',
    ca: 'Torna al PIN',
  },
} satisfies Texts;
