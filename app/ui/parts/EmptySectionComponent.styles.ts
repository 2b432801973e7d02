/*
 * Builds the styles of a bordered box of fixed height with its content centred. The height is
 * exported as well, so other code can reserve the same room.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { theme } from '../base/theme';

/**
 * Padding and border count as part of it, which leaves 102 for the content.
 */
export const getContainerHeight = () => 120;

export default (colors: Palette) => ({
  container: {
    height: getContainerHeight(),
    alignSelf: 'stretch',
    flexDirection: 'column',
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: colors.primaryBackground,
    borderWidth: 1,
    borderColor: colors.primaryContent,
    borderRadius: 16,
    overflow: 'hidden',
  },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  title_text: {
    ...theme(colors).mt8,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.secondaryText,
    textAlign: 'center',
  },
});
