/*
 * Builds the styles of the assistant's rows from a palette. Names with a suffix, such as
 * bubble_own or text_own, hold just the differences from their base, so they belong after it in a
 * style array, where the later entry wins. AssistantTextComponent lays them that way for a message
 * of one's own.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/**
 * Some values depend on each other. bubble squares its bottom left corner, so bubble_own has to
 * set that one back to 8 as well as square the right one. The radius of step_number is half its
 * side, 11 of 22, which makes a circle. Two figures of at least 46% fit in a row beside the gap of
 * 12, and a third wraps.
 */
export default (colors: Palette) => {
  // title, step_text and cell spread this and then override it, so a new lineHeight here reaches
  // them too, whatever their own fontSize.
  const regular = { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.primaryText };
  return {
    item: { alignItems: 'flex-start', marginVertical: 8 },
    item_own: { alignItems: 'flex-end' },
    item_wide: { alignItems: 'stretch' },
    time: { marginBottom: 4, fontFamily: FontFamily.regular, fontSize: 12, color: colors.secondaryText },
    bubble: {
      maxWidth: 286,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
      paddingHorizontal: 14,
      paddingVertical: 10,
      backgroundColor: colors.logoType === 'dark' ? colors.primaryContent : colors.secondaryContent,
      borderWidth: 1,
      borderColor: colors.borderSecondary,
      borderRadius: 8,
      borderBottomLeftRadius: 0,
    },
    bubble_own: {
      backgroundColor: colors.primaryAccent,
      borderColor: colors.primaryAccent,
      borderBottomLeftRadius: 8,
      borderBottomRightRadius: 0,
    },
    text: regular,
    text_own: { color: colors.textOnDark },

    card: {
      gap: 12,
      padding: 16,
      backgroundColor: colors.secondaryContent,
      borderWidth: 1,
      borderColor: colors.borderContent,
      borderRadius: 16,
    },
    /** A help answer, and one that says why there is none. */
    card_barred: { borderLeftWidth: 4 },
    title: { ...regular, fontFamily: FontFamily.bold, fontSize: 17 },
    step: { flexDirection: 'row', gap: 12 },
    step_number: {
      width: 22,
      height: 22,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.primaryAccent,
      borderRadius: 11,
    },
    step_number_text: { fontFamily: FontFamily.bold, fontSize: 12, color: colors.textOnDark },
    step_text: { ...regular, flex: 1 },
    figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
    figure: { minWidth: '46%', flexGrow: 1, padding: 12, backgroundColor: colors.primaryContent, borderRadius: 8 },
    label: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText, textTransform: 'capitalize' },
    value: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
    line: {
      flexDirection: 'row',
      gap: 12,
      paddingVertical: 8,
      borderBottomWidth: 1,
      borderBottomColor: colors.borderContent,
    },
    cell: { ...regular, flex: 1, fontSize: 15 },
    cell_header: { fontFamily: FontFamily.bold, textTransform: 'capitalize' },
  };
};
