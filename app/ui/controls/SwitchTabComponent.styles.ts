/*
 * Styles for a switch of two halves, made from the palette. The height is shared through a
 * function, so that the row and the highlight inside its frame stay in step.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';

export const getContainerHeight = () => 50;

/**
 * The highlight is placed within the frame's border of 1 above and below, hence 50 - 2 = 48.
 * `highlight_left` and `highlight_right` are looked up by a name put together from the side, so
 * renaming them breaks that lookup.
 */
export default (colors: Palette) => ({
  container: { flexDirection: 'column' },
  row: { height: getContainerHeight(), width: '100%', flexDirection: 'row' },
  frame: {
    flex: 1,
    height: '100%',
    marginHorizontal: 24,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.primaryBackground,
    borderWidth: 1,
    borderColor: colors.primaryContent,
    borderRadius: 8,
    overflow: 'hidden',
  },
  frame_flush: { marginHorizontal: 0 },
  highlight: {
    position: 'absolute',
    top: 0,
    width: '50%',
    height: getContainerHeight() - 2,
    backgroundColor: colors.optionSelectedBackground,
    borderWidth: 1,
    borderColor: colors.primaryAccent,
  },
  highlight_left: { left: 0, borderTopLeftRadius: 8, borderBottomLeftRadius: 8 },
  highlight_right: { right: 0, borderTopRightRadius: 8, borderBottomRightRadius: 8 },
  option: {
    width: '50%',
    height: '100%',
    paddingHorizontal: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  label_text: {
    flexShrink: 1,
    marginLeft: 8,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.secondaryText,
  },
  label_selected_text: { fontFamily: FontFamily.special_bold, color: colors.primaryText },
});
