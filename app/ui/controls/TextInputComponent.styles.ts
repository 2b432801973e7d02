/*
 * Builds the text field's styles from a palette. TextInputComponent stacks the container entries
 * in the order plain, focused, wrong, wrong and focused, and a later one wins: a wrong field
 * therefore keeps its warning border while it has the focus, and the last entry needs to replace
 * just the shadow.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { warningColor } from '../base/theme';

/**
 * The height for one line. A multiline field replaces it with 25 + 20 per line, which gives the
 * same 45 for one line and 85 for three.
 */
export const getContainerHeight = () => 45;

/**
 * `end` lies over the input and takes no room of its own, so text_input_before_end keeps 48 free
 * on the right.
 */
export default (colors: Palette) => ({
  row: { flexDirection: 'row' },
  text_container: {
    flex: 1,
    minHeight: getContainerHeight(),
    backgroundColor: colors.primaryContent,
    borderWidth: 1,
    borderColor: colors.primaryContent,
    borderRadius: 8,
    fontFamily: FontFamily.regular,
    fontSize: 14,
  },
  text_container_focused: { borderColor: colors.primaryAccent, boxShadow: `0 0 0 1px ${colors.primaryAccent}` },
  text_container_wrong: { borderColor: warningColor(colors) },
  text_container_wrong_focused: { boxShadow: `0 0 0 1px ${warningColor(colors)}` },
  text_input: {
    flex: 1,
    paddingHorizontal: 16,
    paddingVertical: 0,
    outlineWidth: 0, // the box around it shows the focus
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.primaryText,
  },
  text_input_multiline: { paddingVertical: 12, textAlignVertical: 'top' },
  text_input_locked: { color: colors.secondaryText },
  text_input_before_end: { paddingRight: 48 },
  start: { position: 'absolute', top: 0, left: 0, bottom: 0 },
  end: { position: 'absolute', top: 0, right: 2, bottom: 0, justifyContent: 'center' },
  text_label: {
    position: 'absolute',
    top: -8,
    left: 12,
    maxWidth: '90%',
    paddingHorizontal: 4,
    // The light patch would glare on the dark palette.
    backgroundColor: colors.logoType === 'light' ? colors.backgroundLight : colors.primaryContent,
    borderRadius: 4,
    fontFamily: FontFamily.regular,
    fontSize: 11,
    color: colors.secondaryText,
  },
  error_text: {
    marginTop: 4,
    marginHorizontal: 16,
    fontFamily: FontFamily.regular,
    fontSize: 13,
    color: warningColor(colors),
  },
});
