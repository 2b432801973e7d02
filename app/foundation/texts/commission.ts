/*
 * Words the setup of what team members earn on their sales: whether a person earns commission, the
 * rules with their scope, and the messages for input that cannot be accepted. A rule covers
 * everything, one category or one item, and gives a part of the sale, a fixed amount for each
 * unit, or both.
 */
import type { Texts } from './Texts';

/**
 * commission_off_text quotes the label of commission_member_on word for word, in each language, so
 * renaming that label means changing the quote as well. commission_specific states the order of
 * rules: with 5% on a category and 10% on an item in it, the item earns 10%, not 15%.
 * commission_too_much allows exactly 100% and speaks only of more, while commission_nothing is for
 * a rule with neither part nor amount. %amount% in commission_each has to stay in every language.
 */
export const commission = {
  commission_title: { es: 'Comisión', en: 'Commission', zh: '提成', ca: 'Comissió' },
  commission_configuration: { es: 'Comisiones', en: 'Commissions', zh: '提成', ca: 'Comissions' },
  commission_members_empty: {
    es: 'Aún no hay equipo',
    en: 'There is no team yet',
    zh: '暂无团队',
    ca: 'Encara no hi ha equip',
  },
  commission_member_on: { es: 'Gana comisión', en: 'Earns commission', zh: '有提成', ca: 'Guanya comissió' },
  commission_member_off: { es: 'Sin comisión', en: 'Earns none', zh: '无提成', ca: 'Sense comissió' },
  commission_off_text: {
    es: 'Sus reglas cuentan cuando actives “Gana comisión” en su ficha.',
    en: 'These rules count once “Earns commission” is on for this person.',
    zh: '在其资料中开启“有提成”后，规则才会生效。',
    ca: 'Les regles compten quan activis “Guanya comissió” a la seva fitxa.',
  },
  commission_empty_title: { es: 'Aún no hay reglas', en: 'No rules yet', zh: '暂无规则', ca: 'Encara no hi ha regles' },
  commission_empty_text: {
    es: 'Di qué parte de lo que vende es suya.',
    en: 'Say how much of each sale this person earns.',
    zh: '设置其销售额中归本人的部分。',
    ca: 'Digues quina part del que ven és seva.',
  },
  commission_add: { es: 'Nueva regla', en: 'New rule', zh: '新建规则', ca: 'Regla nova' },
  commission_edit: { es: 'Regla', en: 'Rule', zh: '规则', ca: 'Regla' },
  commission_general: { es: 'Todo el catálogo', en: 'Everything', zh: '全部商品', ca: 'Tot el catàleg' },
  commission_item: { es: 'Un artículo', en: 'One item', zh: '单个商品', ca: 'Un article' },
  commission_category: { es: 'Una categoría', en: 'One category', zh: '单个分类', ca: 'Una categoria' },
  commission_applies: { es: 'Se aplica a', en: 'It is for', zh: '适用于', ca: 'S’aplica a' },
  commission_rate: {
    es: 'Parte de la venta',
    en: 'Part of the sale',
    zh: '销售额比例',
    ca: 'Part de la venda',
  },
  commission_value: { es: 'Fijo por unidad', en: 'Fixed, for each unit', zh: '每件固定金额', ca: 'Fix per unitat' },
  commission_specific: {
    es: 'Solo cuenta la regla más precisa: la del artículo antes que la de su categoría.',
    en: 'Only the most precise rule counts: that of an item before that of its category.',
    zh: '只按最具体的规则计算：商品优先于分类。',
    ca: 'Només compta la regla més precisa: la de l’article abans que la de la categoria.',
  },
  commission_nothing: {
    es: 'Indica una parte o un importe',
    en: 'Enter a part or an amount',
    zh: '请输入比例或金额',
    ca: 'Indica una part o un import',
  },
  commission_too_much: {
    es: 'Más del 100 % no puede ser',
    en: 'It cannot be more than 100%',
    zh: '不能超过 100%',
    ca: 'No pot ser més del 100 %',
  },
  commission_each: { es: '%amount% por unidad', en: '%amount% each', zh: '每件 %amount%', ca: '%amount% per unitat' },
} satisfies Texts;
