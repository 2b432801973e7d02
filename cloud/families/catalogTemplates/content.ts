/*
 * Holds the starting templates of seven trades and writes them as rows of the owner "system". Each
 * key has to be a trade that categoryOf knows, because the rows are filed under its id. The order
 * of shelves, and of lines within a shelf, becomes the priority that listings sort by.
 */
import type { Records } from '../../rest/records';
import { signAddress } from '../../signs';
import { categoryOf } from '../business/categories';
import { bakery } from './bakery';
import { barber } from './barber';
import { cafe } from './cafe';
import { flowers } from './flowers';
import { hair } from './hair';
import { physio } from './physio';
import type { Shelf } from './shelves';
import { wash } from './wash';

/** Shelves by the trade that they are for. */
const content: Record<string, Shelf[]> = { bakery, barber, cafe, flowers, hair, physio, wash };

/** Writes down what comes with the cloud. From then on it belongs to the platform's administrators. */
export function writeTemplates(records: Records) {
  const createdAt = new Date().toISOString();
  for (const [trade, shelves] of Object.entries(content))
    shelves.forEach(({ names, color, services, isWash = null }, priority) => {
      const [nameEn, nameEs] = names;
      const businessCategoryId = categoryOf(trade).id;
      const category = { nameEn, nameEs, color, priority, businessCategoryId, createdAt };
      // The category goes in first, since its items need the id that insert gives it.
      const { id: templateItemCategoryId } = records.insert('template-categories', 'system', category);
      services.forEach(({ sign, names: [en, es], minutes, factor }, place) => {
        // A dash for minutes has become null by now: the baguette is written as a product, the
        // haircut of 30 minutes as a service.
        records.insert('template-items', 'system', {
          templateItemCategoryId,
          type: minutes ? 'service' : 'product',
          nameEn: en,
          nameEs: es,
          resourceUrl: signAddress(sign),
          isWash,
          duration: minutes,
          factor,
          priority: place,
          createdAt,
        });
      });
    });
}
