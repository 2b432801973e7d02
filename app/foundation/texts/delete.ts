/*
 * Asks before something is deleted, and warns that it cannot be brought back.
 */
import type { Texts } from './Texts';

export const deletion = {
  delete_question: {
    es: '¿Quieres eliminarlo? No se puede deshacer.',
    en: 'Delete it? This cannot be undone.',
    zh: '确定要删除吗？此操作无法撤销。',
    ca: 'Vols eliminar-ho? No es pot desfer.',
  },
} satisfies Texts;
