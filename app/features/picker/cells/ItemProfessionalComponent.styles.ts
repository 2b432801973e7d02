/*
 * Look of an item cell in two arrangements, with the picture beside the texts or above them, and a
 * control laid over the card. Since the control is positioned absolutely, it takes no room from
 * the texts, so margins computed from the button and count sizes keep them apart. The lite entries
 * are laid over the entries of the same name and change just the properties they list, so a lite
 * key has to match a key of the main styles, except for the keypad, which is used directly.
 */
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { LitePalette } from '@/ui/base/LitePalette';

/**
 * Height of a cell with its picture beside the texts. It includes the container's padding of 4
 * above and below, which leaves 76 for the card with its borders.
 */
export const getContainerHeight = () => 84;
/** A cell with its picture above the texts is higher by this. */
export const PICTURE_HEIGHT = 90;

/**
 * Used for round elements that hold one icon, and for the keypad tile of the lite look.
 */
const centered = { alignItems: 'center', justifyContent: 'center' };
/**
 * The margins that hold the texts clear of the stepper build on this size. Beside the texts they
 * leave 2 * 40 + 30 = 110. Below the name it is 6 less, 104, and where the add button is left out,
 * 40 + 30 - 6 = 64. Half of it serves as the radius that makes a button round.
 */
const BUTTON = 40;
/**
 * A fixed width, so the buttons keep their place while the number between them changes. A number
 * has to fit into it, and the cell passes it in abbreviated form.
 */
const COUNT = 30;

/**
 * In the vertical arrangement the picture is 90 - 13 = 77 high. With its margin of 8 and the color
 * mark of 5 above it, that makes up the 90 by which such a cell is higher, so these numbers have
 * to change together.
 */
export default (colors: Palette) => ({
  container: { paddingVertical: 4 },
  card: {
    // The shade that the page lays over whatever is under the mouse takes longer to draw than all else that a tap changes.
    filter: 'none',
    flex: 1,
    flexDirection: 'row',
    overflow: 'hidden',
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 10,
  },
  card_vertical: { flexDirection: 'column' },
  card_selected: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.primaryAccent },
  mark: { width: 5 },
  mark_vertical: { width: '100%', height: 5 },
  picture: { width: 64, height: 64, alignSelf: 'center', marginLeft: 5 },
  picture_vertical: { height: PICTURE_HEIGHT - 13, margin: 8, marginBottom: 0 },
  content: { flex: 1, justifyContent: 'center', paddingHorizontal: 12 },
  /** Leaves the end of the card to the stepper. */
  content_beside_control: { marginRight: 2 * BUTTON + COUNT },
  title_text: { fontFamily: FontFamily.medium, fontSize: 17, lineHeight: 21, color: colors.primaryText },
  title_low_text: { fontSize: 14, lineHeight: 15 },
  description_text: { fontFamily: FontFamily.regular, fontSize: 14, lineHeight: 17, color: colors.secondaryText },
  price_row: { height: 20, flexDirection: 'row', alignItems: 'center' },
  beside_price: { flex: 1, marginLeft: 8 },
  above_control: { marginRight: 2 * BUTTON + COUNT - 6 },
  above_count: { marginRight: BUTTON + COUNT - 6 },
  price_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  tax_text: { marginLeft: 8, fontFamily: FontFamily.regular, fontSize: 13, color: colors.secondaryText },
  // One that has no room left goes to a second line, which nobody sees, rather than being cut.
  allergens: { height: 22, flexDirection: 'row', flexWrap: 'wrap', overflow: 'hidden' },
  control: { position: 'absolute', right: 6, top: 4, bottom: 4, justifyContent: 'center' },
  control_low: { top: 'auto', bottom: 8 },
  control_on_picture: { top: 4, right: 14, bottom: 'auto', height: PICTURE_HEIGHT, justifyContent: 'flex-end' },
  stepper: { flexDirection: 'row', alignItems: 'center' },
  stepper_on_picture: { backgroundColor: colors.secondaryContent, borderRadius: BUTTON / 2 },
  button: { width: BUTTON, height: BUTTON, borderRadius: BUTTON / 2, ...centered },
  button_add: { backgroundColor: colors.primaryAccent },
  button_remove: { backgroundColor: colors.primaryBackground, borderWidth: 1, borderColor: colors.borderPrimary },
  quantity_text: {
    width: COUNT,
    textAlign: 'center',
    fontFamily: FontFamily.black,
    fontSize: 19,
    color: colors.primaryText,
  },
  badge: {
    width: 32,
    height: 32,
    marginRight: 6,
    borderRadius: 16,
    backgroundColor: underWhite(colors.positive),
    ...centered,
  },
});

/** The same on every palette, for the reduced point of sale. */
export const liteStyles = {
  card: {
    backgroundColor: LitePalette.card,
    borderColor: LitePalette.cardBorder,
    borderRadius: LitePalette.radiusCard,
  },
  card_selected: { backgroundColor: LitePalette.selected, borderColor: LitePalette.selectedBorder },
  keypad: { ...centered, backgroundColor: LitePalette.iconTile, borderRadius: LitePalette.radiusField },
  title_text: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
  description_text: { fontFamily: LitePalette.fontRegular, color: LitePalette.muted },
  price_text: { fontFamily: LitePalette.fontBold, color: LitePalette.title },
  tax_text: { fontFamily: LitePalette.fontMedium, color: LitePalette.label },
  stepper_on_picture: { backgroundColor: LitePalette.background },
  button_add: { backgroundColor: LitePalette.blue },
  button_remove: { backgroundColor: LitePalette.background, borderColor: LitePalette.line },
  quantity_text: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
} as Record<string, object>;
