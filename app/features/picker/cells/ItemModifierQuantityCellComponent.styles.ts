/*
 * Look of a modifier cell with its stepper or its mark. The drawn box is 65 high while
 * getContainerHeight answers 72, so 7 remain for the gap, which no margin in these styles adds. A
 * change to one height needs the same change to the other.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/** With the gap to the next one. */
export const getContainerHeight = () => 72;

/**
 * Spread into both the button and its circle: the button is the 44 wide area that takes the press,
 * and the circle of 32 sits in its middle.
 */
const centered = { alignItems: 'center', justifyContent: 'center' };

/**
 * The selected entries carry differences alone and have to come after their base entries. The
 * choice fills the full height, so that a press above or below the text counts too.
 */
export default (colors: Palette) => ({
  container: {
    height: 65,
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 4,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 8,
  },
  container_selected: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.primaryAccent },
  choice: { flex: 1, height: '100%', flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingRight: 8 },
  name_text: { flex: 1, fontFamily: FontFamily.medium, fontSize: 18, color: colors.primaryText },
  name_selected_text: { fontFamily: FontFamily.bold },
  price_text: { marginLeft: 8, fontFamily: FontFamily.regular, fontSize: 17, color: colors.secondaryText },
  button: { width: 44, height: 44, ...centered },
  circle: { width: 32, height: 32, borderRadius: 16, ...centered },
  circle_add: { backgroundColor: colors.primaryAccent },
  circle_remove: { backgroundColor: colors.primaryBackground, borderWidth: 1, borderColor: colors.borderPrimary },
  pill: { minWidth: 90, flexDirection: 'row', alignItems: 'center' },
  mark: { marginLeft: 12 },
  quantity_text: {
    minWidth: 28,
    textAlign: 'center',
    fontFamily: FontFamily.black,
    fontSize: 20,
    color: colors.primaryText,
  },
});
