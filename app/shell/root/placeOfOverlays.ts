import { Dimensions, type ViewStyle } from 'react-native';
import { Screens } from '../navigation/Screens';

/** As wide as a card is beside a sheet in the middle of a tablet. */
const BESIDE = 296;
const SHEET = 640;
const GAP = 12;
/** The tabs, and the buttons of a page; on a phone also the totals of the cart. */
const [TABS, TOTALS] = [84, 236];
/** A card with the header above it. */
const ROOM = 190;
/** Their keys take the whole phone. */
const KEYPADS: (string | undefined)[] = [Screens.LITE_AMOUNT_SALE, Screens.LITE_CHARGE];

/**
 * Where cards lie that speak over every screen: at the bottom, never over what people search, choose or pay with. An open
 * sheet has them beside or above it; one that takes the whole window is finished first, as is an amount on its keypad.
 * Where money is taken, the usual ways to pay stand higher than elsewhere, and only rare ones at the edge.
 */
export function placeOfOverlays(taken: number, screen?: string): ViewStyle {
  const { width, height } = Dimensions.get('window');
  const isBeside = width >= SHEET + 2 * (BESIDE + GAP) && taken < height * 0.9;
  const column: ViewStyle = { justifyContent: 'flex-end', gap: 8, paddingHorizontal: GAP };
  if (isBeside) return { ...column, right: undefined, width: BESIDE + 2 * GAP, paddingBottom: TABS };
  if (taken > height - ROOM || KEYPADS.includes(screen)) return { display: 'none' };
  const free = screen === Screens.SERVICE_PAYMENT_ACTION ? GAP : TOTALS;
  return { ...column, alignItems: 'center', paddingBottom: taken ? taken + GAP : free };
}
