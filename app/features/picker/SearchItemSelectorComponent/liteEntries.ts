import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { lite } from '@/foundation/texts/lites/lite';
import { Item, ItemTax, ItemType } from '@/models/catalog/Item';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Currency } from '@/models/places/Currency';
import { TaxSetting } from '@/models/prices/TaxSetting';
import type { Lines } from './lines';

const texts = textsOf(lite);

// The reduced point of sale shows what was typed there among the items of its catalog.

/** The entry that asks for an amount. */
export const LITE_CUSTOM_AMOUNT_ITEM_ID = -999;
const FIRST_LINE_ID = -1000;

export const buildLiteCustomAmountItem = () =>
  Object.assign(new Item(), {
    id: LITE_CUSTOM_AMOUNT_ITEM_ID,
    name: texts.lite_sale_custom_amount,
    type: ItemType.PRODUCT,
    customPricing: true,
  });

const customLinesOf = (lines: Lines) => lines.filter(line => line.isCustomLineItem());

/** The typed line that stands behind an entry; the entries count down in the order of their lines. */
export const customLineAt = (lines: Lines, itemId: number | null): OrderProduct | undefined =>
  itemId !== null && itemId <= FIRST_LINE_ID ? customLinesOf(lines)[FIRST_LINE_ID - itemId] : undefined;

export const buildLiteCustomLineItems = (lines: Lines): Item[] =>
  customLinesOf(lines).map(({ name, price, customPrice, currency, taxRate }, place) => {
    const tax = () => Object.assign(new ItemTax(), { taxSetting: Object.assign(new TaxSetting(), { rate: taxRate }) });
    return Object.assign(new Item(), {
      id: FIRST_LINE_ID - place,
      name,
      type: ItemType.PRODUCT,
      customPricing: true,
      price: price ?? customPrice,
      currency: currency ?? (session().getCurrency() as Currency | null),
      itemTaxes: taxRate === null ? [] : [tax()],
    });
  });

/** Changes with whatever the entries show. */
export const getLiteCustomLineSignature = (lines: Lines) =>
  JSON.stringify(
    customLinesOf(lines).map(line => [line.orderReference, line.name, line.price ?? line.customPrice, line.taxRate]),
  );
