import { Dimensions, type ViewStyle } from 'react-native';
import { Screens } from '../navigation/Screens';

/** As wide as a card is beside a sheet in the middle of a tablet. */
const BESIDE = 296;
const SHEET = 640;
const GAP = 12;
/** The tabs, and the buttons of a page; on a phone also the totals of the cart. */
const [TABS, TOTALS] = [84, 236];
/** Where the header and the amount to pay end, and how high a window is that has room below them. */
const [HEADER, AMOUNT, TALL] = [56, 160, 740];
/** A card with the header above it. */
const ROOM = 190;
/** Their keys take the whole phone. */
const KEYPADS: (string | undefined)[] = [Screens.LITE_AMOUNT_SALE, Screens.LITE_CHARGE];

/**
 * Where cards lie that speak over every screen: at the bottom, never over what people search, choose or pay with. An open
 * sheet has them beside or above it; one that takes the whole window is finished first, as is an amount on its keypad.
 * Where money is taken, ways to pay fill the lower part: there they lie below the amount, or on it in a small window.
 */
export function placeOfOverlays(taken: number, screen?: string): ViewStyle {
  const { width, height } = Dimensions.get('window');
  const isBeside = width >= SHEET + 2 * (BESIDE + GAP) && taken < height * 0.9;
  const column: ViewStyle = { justifyContent: 'flex-end', gap: 8, paddingHorizontal: GAP };
  if (isBeside) return { ...column, right: undefined, width: BESIDE + 2 * GAP, paddingBottom: TABS };
  if (taken > height - ROOM || KEYPADS.includes(screen)) return { display: 'none' };
  if (!taken && screen === Screens.SERVICE_PAYMENT_ACTION) {
    const paddingTop = height < TALL ? HEADER : AMOUNT;
    return { ...column, justifyContent: 'flex-start', alignItems: 'center', paddingTop };
  }
  return { ...column, alignItems: 'center', paddingBottom: taken ? taken + GAP : TOTALS };
}
