import type { Palette } from '@/foundation/palette';
import { inventoryRecords } from '@/foundation/texts/inventories/inventoryRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { warningColor } from '@/ui/base/theme';

const texts = textsOf(inventoryRecords);

type StockState = 'healthy' | 'low' | 'critical' | 'out';
export const STATES: readonly StockState[] = ['healthy', 'low', 'critical', 'out'];

/** How well a shelf is filled: its word, the colour of its mark, and the inks on that colour and on the page. */
export function stockStates(colors: Palette) {
  const { positive, amber, launcherOrange, destructive, textOnDark, textOnLight, logoType } = colors;
  // On dark grounds nobody can read letters in the deep red of the others.
  const red = logoType === 'light' ? destructive : warningColor(colors);
  return {
    healthy: { text: texts.inventory_status_healthy, color: positive, ink: positive, letters: textOnLight },
    low: { text: texts.inventory_status_low, color: amber, ink: amber, letters: textOnLight },
    critical: {
      text: texts.inventory_status_critical,
      color: launcherOrange,
      ink: launcherOrange,
      letters: textOnLight,
    },
    out: { text: texts.inventory_status_out, color: destructive, ink: red, letters: textOnDark },
  } satisfies Record<StockState, object>;
}
