/*
 * Pairs each of the four filling states with its localized word and a mark colour from the palette
 * it is given.
 */
import type { Palette } from '@/foundation/palette';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';

const texts = textsOf(inventoryRecords);

type StockState = 'healthy' | 'low' | 'critical' | 'out';
/**
 * Runs from full to empty. A state added to the type needs an entry in stockStates() too, since
 * `satisfies` demands one for each.
 */
export const STATES: readonly StockState[] = ['healthy', 'low', 'critical', 'out'];

/** How well a shelf is filled: its word, and the colour of its mark. */
export const stockStates = ({ positive, amber, launcherOrange, destructive }: Palette) =>
  ({
    healthy: { text: texts.inventory_status_healthy, color: positive },
    low: { text: texts.inventory_status_low, color: amber },
    critical: { text: texts.inventory_status_critical, color: launcherOrange },
    out: { text: texts.inventory_status_out, color: destructive },
  }) satisfies Record<StockState, object>;
