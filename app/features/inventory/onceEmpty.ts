import { inWords } from '@/foundation/logs/inWords';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';

const texts = textsOf(inventoryRecords);

/** A warehouse, a shelf or a lot stays while there is something in it. */
export const onceEmpty = <Answer>(removed: Promise<Answer>) =>
  inWords(removed, { 'request/still_needed': () => texts.inventory_still_stocked });
