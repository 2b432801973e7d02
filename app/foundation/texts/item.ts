/*
 * Holds what is said around the catalog, also while it is still empty, and the names of the
 * allergens an item can contain. The allergens are the fourteen that European Union law wants
 * declared for food, so each one needs its own name.
 */
import type { Texts } from './Texts';

/**
 * Some that sound alike stay apart: peanuts are not tree nuts, and mollusks, crustaceans and fish
 * are three entries. Keys keep British spelling where the English text is American, as in molluscs
 * and sulphites, so look a key up by its own spelling.
 */
export const item = {
  item_category_manage_add: {
    es: 'Gestionar el catálogo',
    en: 'Manage the catalog',
    zh: '管理商品目录',
    ca: 'Gestiona el catàleg',
  },
  item_category_manage_text: {
    es: 'Añade artículos o cambia precios',
    en: 'Add items or change prices',
    zh: '添加商品或修改价格',
    ca: 'Afegeix articles o canvia preus',
  },
  item_catalog_empty: {
    es: 'Todavía no hay nada en el catálogo',
    en: 'There is nothing in the catalog yet',
    zh: '目录中还没有商品',
    ca: 'Encara no hi ha res al catàleg',
  },
  item_allergen_gluten: { es: 'Gluten', en: 'Gluten', zh: '麸质', ca: 'Gluten' },
  item_allergen_eggs: { es: 'Huevo', en: 'Eggs', zh: '鸡蛋', ca: 'Ou' },
  item_allergen_peanuts: { es: 'Cacahuetes', en: 'Peanuts', zh: '花生', ca: 'Cacauets' },
  item_allergen_dairy: { es: 'Lácteos', en: 'Dairy', zh: '乳制品', ca: 'Lactis' },
  item_allergen_celery: { es: 'Apio', en: 'Celery', zh: '芹菜', ca: 'Api' },
  item_allergen_mustard: { es: 'Mostaza', en: 'Mustard', zh: '芥末', ca: 'Mostassa' },
  item_allergen_molluscs: { es: 'Moluscos', en: 'Mollusks', zh: '软体动物', ca: 'Mol·luscs' },
  item_allergen_crustaceans: { es: 'Crustáceos', en: 'Crustaceans', zh: '甲壳类', ca: 'Crustacis' },
  item_allergen_fish: { es: 'Pescado', en: 'Fish', zh: '鱼类', ca: 'Peix' },
  item_allergen_soy: { es: 'Soja', en: 'Soy', zh: '大豆', ca: 'Soja' },
  item_allergen_tree_nuts: { es: 'Frutos de cáscara', en: 'Tree nuts', zh: '坚果', ca: 'Fruita de closca' },
  item_allergen_sesame: { es: 'Sésamo', en: 'Sesame', zh: '芝麻', ca: 'Sèsam' },
  item_allergen_lupin: { es: 'Altramuces', en: 'Lupin', zh: '羽扇豆', ca: 'Tramussos' },
  item_allergen_sulphites: { es: 'Sulfitos', en: 'Sulfites', zh: '亚硫酸盐', ca: 'Sulfits' },
} satisfies Texts;
