/*
 * Words for movements of stock. Each kind of movement has a name and, under the same key with
 * _text added, a sentence that explains it, so a new kind needs both. In and out are words of
 * their own beside the kinds, because a kind does not always settle the direction: an adjustment
 * goes up or down, and a return comes from a customer or goes to a supplier.
 */
import type { Texts } from '../Texts';

/**
 * The kind called inventory is a stock count, and it replaces the stock where the others change
 * it. With 10 in stock, a count of 8 leaves 8, while a loss of 8 leaves 2.
 */
export const inventory = {
  inventory_warehouse: { es: 'Almacén', en: 'Warehouse', zh: '仓库', ca: 'Magatzem' },
  inventory_movement_type_in: { es: 'Entrada', en: 'In', zh: '入库', ca: 'Entrada' },
  inventory_movement_type_out: { es: 'Salida', en: 'Out', zh: '出库', ca: 'Sortida' },
  inventory_type_adjustment: { es: 'Ajuste', en: 'Adjustment', zh: '调整', ca: 'Ajust' },
  inventory_type_adjustment_text: {
    es: 'Corrige las existencias hacia arriba o hacia abajo.',
    en: 'Corrects the stock, up or down.',
    zh: '更正库存数量，可增可减。',
    ca: 'Corregeix les existències, amunt o avall.',
  },
  inventory_type_purchase: { es: 'Compra', en: 'Purchase', zh: '采购', ca: 'Compra' },
  inventory_type_purchase_text: {
    es: 'Mercancía que llega de un proveedor.',
    en: 'Goods that arrive from a supplier.',
    zh: '供应商送来的商品。',
    ca: "Mercaderia que arriba d'un proveïdor.",
  },
  inventory_type_sale: { es: 'Venta', en: 'Sale', zh: '销售', ca: 'Venda' },
  inventory_type_sale_text: {
    es: 'Mercancía que se lleva un cliente.',
    en: 'Goods that a customer takes away.',
    zh: '顾客买走的商品。',
    ca: "Mercaderia que s'endú un client.",
  },
  inventory_type_transfer: { es: 'Traslado', en: 'Transfer', zh: '调拨', ca: 'Trasllat' },
  inventory_type_transfer_text: {
    es: 'De un almacén a otro.',
    en: 'From one warehouse to another.',
    zh: '从一个仓库调到另一个仓库。',
    ca: "D'un magatzem a un altre.",
  },
  inventory_type_inventory: { es: 'Recuento', en: 'Stock count', zh: '盘点', ca: 'Recompte' },
  inventory_type_inventory_text: {
    es: 'Lo contado pasa a ser la existencia.',
    en: 'What you count becomes the stock.',
    zh: '以盘点数量作为当前库存。',
    ca: "El que es compta passa a ser l'existència.",
  },
  inventory_type_loss: { es: 'Merma', en: 'Damage or loss', zh: '损耗', ca: 'Minva' },
  inventory_type_loss_text: {
    es: 'Mercancía rota, caducada o perdida.',
    en: 'Goods that broke, expired or went missing.',
    zh: '破损、过期或丢失的商品。',
    ca: 'Mercaderia trencada, caducada o perduda.',
  },
  inventory_type_return: { es: 'Devolución', en: 'Return', zh: '退货', ca: 'Devolució' },
  inventory_type_return_text: {
    es: 'De un cliente, o a un proveedor.',
    en: 'From a customer, or to a supplier.',
    zh: '顾客退回，或退给供应商。',
    ca: "D'un client, o a un proveïdor.",
  },
} satisfies Texts;
