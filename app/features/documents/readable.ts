import { inWords } from '@/foundation/logs/inWords';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';

const texts = textsOf(inventoryRecords);
const unreadable = () => texts.inventory_from_file_unreadable;

/** A photo or PDF that is read for what stands on it. */
export const readable = <Answer>(read: Promise<Answer>) =>
  inWords(read, {
    'inventory/file_type': unreadable,
    'inventory/file_too_large': unreadable,
    'inventory/file_unreadable': unreadable,
  });
