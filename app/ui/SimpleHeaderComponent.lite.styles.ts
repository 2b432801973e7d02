/*
 * Styles a header of fixed height with a small upper-case title, and exports that height for other
 * modules.
 */
import { LitePalette } from './LitePalette';

export const getLiteContainerHeight = () => 48;

export default {
  container: { minHeight: 0, height: getLiteContainerHeight() },
  title_text: {
    marginBottom: 10,
    fontFamily: LitePalette.fontBold,
    fontSize: 12,
    letterSpacing: 0.5,
    textTransform: 'uppercase',
    color: LitePalette.label,
  },
} as const;
