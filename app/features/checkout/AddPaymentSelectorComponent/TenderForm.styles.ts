/*
 * Holds the styles of the tender form and the heights from which the sheet takes its snap point.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { COMPACT_HEIGHT } from './TenderTileComponent.styles';

/**
 * Used in the styles and in the height sum alike. The fixed parts come to 476; four choices need
 * two rows of three, which adds twice COMPACT_HEIGHT + 8.
 */
const GAP = 8;
/** The handle, the amount, notes, keypad, button and what lies between them. */
const WITHOUT_TILES = 28 + 74 + 40 + 240 + 50 + 12 + 4 * GAP;

/** Where the window is lower, the tiles scroll. */
export const getFormHeight = (choices: number) => WITHOUT_TILES + Math.ceil(choices / 3) * (COMPACT_HEIGHT + GAP);
/**
 * Used when no form is shown, whatever the number of choices.
 */
export const CARD_HEIGHT = 480;

/**
 * The line heights 52 and 22 and the note height 40 match the 74 and 40 in WITHOUT_TILES, so they
 * change together.
 */
export default (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, flex: 1, gap: GAP, paddingHorizontal: 16, paddingBottom: 12 },
  amount: { alignItems: 'center' },
  amount_text: {
    maxWidth: '100%',
    fontFamily: FontFamily.black,
    fontSize: 44,
    lineHeight: 52,
    color: colors.primaryText,
    fontVariant: ['tabular-nums'],
  },
  hint_text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.secondaryText },
  problem_text: { fontFamily: FontFamily.bold, color: colors.crimson },
  tiles: { flex: 1 },
  tiles_content: { gap: GAP },
  row: { flexDirection: 'row', gap: GAP },
  notes: { flexDirection: 'row', gap: 6 },
  note: {
    flex: 1,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
  },
  note_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  button: { alignSelf: 'center', width: '100%' },
  button_surface: { borderRadius: 8 },
});
