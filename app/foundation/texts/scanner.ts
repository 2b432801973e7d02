import type { Texts } from './Texts';

export const scanner = {
  scanner_sku_best_match_select: { es: '¿Cuál es?', en: 'Which one is it?', zh: '是哪一个？', ca: 'Quin és?' },
  scanner_sku_best_match_select_text: {
    es: 'Varios artículos se parecen a este código.',
    en: 'Several items come close to this code.',
    zh: '有几件商品与此条码相近。',
    ca: "Diversos articles s'assemblen a aquest codi.",
  },
} satisfies Texts;
