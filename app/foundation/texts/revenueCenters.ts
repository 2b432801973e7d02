/*
 * Supplies the words for managing revenue centers: the list and its empty state, adding and
 * editing, and archiving with a way back into use. The singular and plural wordings are separate
 * entries, since `revenue_center_title` names the list and `revenue_center_edit` a single center.
 */
import type { Texts } from './Texts';

/**
 * The words for "none" and "archived" exist a second time in `saleSettings`, under
 * `sale_settings_revenue_center_none` and `sale_settings_revenue_center_archived`. The latter is
 * in lower case there, so the two are not interchangeable. A change of term has to be made in both
 * tables to stay consistent.
 */
export const revenueCenters = {
  revenue_center_title: { es: 'Centros de ingresos', en: 'Revenue centers', zh: '营收中心', ca: "Centres d'ingressos" },
  revenue_center_subtitle: {
    es: 'Barra, terraza, tienda en línea…',
    en: 'Bar, terrace, online shop…',
    zh: '吧台、露台、网店……',
    ca: 'Barra, terrassa, botiga en línia…',
  },
  revenue_center_add: { es: 'Nuevo centro', en: 'New center', zh: '新建中心', ca: 'Centre nou' },
  revenue_center_edit: { es: 'Centro de ingresos', en: 'Revenue center', zh: '营收中心', ca: "Centre d'ingressos" },
  revenue_center_none: { es: 'Ninguno', en: 'None', zh: '无', ca: 'Cap' },
  revenue_center_name: { es: 'Nombre', en: 'Name', zh: '名称', ca: 'Nom' },
  revenue_center_archive: { es: 'Archivar', en: 'Archive', zh: '归档', ca: 'Arxiva' },
  revenue_center_use_again: { es: 'Volver a usar', en: 'Use again', zh: '重新启用', ca: 'Torna-lo a fer servir' },
  revenue_center_archived: { es: 'Archivado', en: 'Archived', zh: '已归档', ca: 'Arxivat' },
  revenue_center_empty_title: {
    es: 'Aún no hay centros de ingresos',
    en: 'No revenue centers yet',
    zh: '还没有营收中心',
    ca: "Encara no hi ha centres d'ingressos",
  },
  revenue_center_empty_text: {
    es: 'Separa las ventas de la barra, la terraza o la tienda en línea.',
    en: 'Count the sales of the bar, the terrace or the online shop apart.',
    zh: '分别统计吧台、露台或网店的销售。',
    ca: 'Separa les vendes de la barra, la terrassa o la botiga en línia.',
  },
} satisfies Texts;
