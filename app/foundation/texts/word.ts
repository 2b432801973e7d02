/*
 * Holds the general words of buttons and fields that belong to no single feature, in four
 * languages. Changing one changes it wherever its key is used, so a wording for one screen is
 * better given a key of its own.
 */
import type { Texts } from './Texts';

/**
 * `word_points` is in lower case, unlike its neighbors, so it can follow a number. The raised dot
 * in "Cancel·la" is Catalan spelling.
 */
export const word = {
  word_ok: { es: 'Aceptar', en: 'OK', zh: '确定', ca: "D'acord" },
  word_cancel: { es: 'Cancelar', en: 'Cancel', zh: '取消', ca: 'Cancel·la' },
  word_close: { es: 'Cerrar', en: 'Close', zh: '关闭', ca: 'Tanca' },
  word_retry: { es: 'Reintentar', en: 'Try again', zh: '重试', ca: 'Torna-ho a provar' },
  word_continue: { es: 'Continuar', en: 'Continue', zh: '继续', ca: 'Continua' },
  word_save: { es: 'Guardar', en: 'Save', zh: '保存', ca: 'Desa' },
  word_confirm: { es: 'Confirmar', en: 'Confirm', zh: '确认', ca: 'Confirma' },
  word_points: { es: 'puntos', en: 'points', zh: '积分', ca: 'punts' },
  word_back: { es: 'Atrás', en: 'Back', zh: '返回', ca: 'Enrere' },
  word_search: { es: 'Buscar', en: 'Search', zh: '搜索', ca: 'Cerca' },
  word_clear: { es: 'Borrar', en: 'Clear', zh: '清除', ca: 'Esborra' },
  word_scan: { es: 'Escanear', en: 'Scan', zh: '扫码', ca: 'Escaneja' },
  word_required: { es: 'Obligatorio', en: 'Required', zh: '必填', ca: 'Obligatori' },
  word_edit: { es: 'Editar', en: 'Edit', zh: '编辑', ca: 'Edita' },
  word_add: { es: 'Añadir', en: 'Add', zh: '添加', ca: 'Afegeix' },
} satisfies Texts;
