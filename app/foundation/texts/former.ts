import type { Texts } from './Texts';

/** Stands for people who are here no more. */
export const former = {
  former_account: { es: 'Cuenta eliminada', en: 'Deleted account', zh: '已删除的账户', ca: 'Compte eliminat' },
} satisfies Texts;
