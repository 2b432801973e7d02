import type { Texts } from './Texts';

/** What lists, forms and settings have in common. */
export const page = {
  page_calendar: { es: 'Abrir el calendario', en: 'Open the calendar', zh: '打开日历', ca: 'Obre el calendari' },
  page_not_loaded: {
    es: 'No se ha podido cargar',
    en: 'This could not be loaded',
    zh: '未能加载',
    ca: "No s'ha pogut carregar",
  },
  page_maybe_old: {
    es: 'Sin red: puede haber cambiado',
    en: 'No network: this may have changed',
    zh: '没有网络：内容可能已有变化',
    ca: 'Sense xarxa: pot haver canviat',
  },
  page_nothing_found: {
    es: 'Nada coincide con «%text%».',
    en: 'Nothing matches “%text%”.',
    zh: '没有与“%text%”匹配的内容。',
    ca: 'Res no coincideix amb «%text%».',
  },
  page_add_named: { es: 'Añadir «%text%»', en: 'Add “%text%”', zh: '添加“%text%”', ca: 'Afegeix «%text%»' },
  page_nothing_filtered: {
    es: 'Nada coincide con estos filtros.',
    en: 'Nothing matches these filters.',
    zh: '没有符合这些筛选条件的内容。',
    ca: 'Res no coincideix amb aquests filtres.',
  },
  page_clear_search: { es: 'Borrar la búsqueda', en: 'Clear search', zh: '清除搜索', ca: 'Esborra la cerca' },
  page_clear_filters: { es: 'Quitar los filtros', en: 'Clear filters', zh: '清除筛选', ca: 'Treu els filtres' },
  page_filters: { es: 'Filtros', en: 'Filters', zh: '筛选', ca: 'Filtres' },
  page_saved: { es: 'Guardado', en: 'Saved', zh: '已保存', ca: 'Desat' },
  page_not_saved: {
    es: 'No se ha guardado. Inténtalo de nuevo.',
    en: 'Not saved. Try again.',
    zh: '未保存，请重试。',
    ca: "No s'ha desat. Torna-ho a provar.",
  },
  page_leave_question: {
    es: '¿Salir sin guardar los cambios?',
    en: 'Leave without saving your changes?',
    zh: '不保存更改就离开吗？',
    ca: 'Vols sortir sense desar els canvis?',
  },
  page_discard: { es: 'Descartar', en: 'Discard', zh: '放弃更改', ca: 'Descarta' },
  page_keep_editing: { es: 'Seguir editando', en: 'Keep editing', zh: '继续编辑', ca: 'Continua editant' },
  page_save_another: { es: 'Y otro más', en: 'And another', zh: '保存并新建', ca: 'I un altre' },
} satisfies Texts;
