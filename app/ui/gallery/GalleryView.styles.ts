import type { Palette } from '@/foundation/palette';
import { FontFamily } from '../base/FontFamily';
import { LitePalette } from '../base/LitePalette';

export default (colors: Palette) => ({
  container: { flex: 1, backgroundColor: colors.primaryBackground },
  container_lite: { backgroundColor: LitePalette.background },
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    paddingHorizontal: 24,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderColor: colors.borderSecondary,
    backgroundColor: colors.secondaryContent,
  },
  choices: { flexDirection: 'row', flexWrap: 'wrap', maxWidth: '100%', gap: 4 },
  choice: { height: 36, paddingHorizontal: 12, justifyContent: 'center', borderRadius: 18 },
  choice_chosen: {
    backgroundColor: colors.optionSelectedBackground,
    borderWidth: 1,
    borderColor: colors.optionSelectedBorder,
  },
  choice_text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  choice_chosen_text: { fontFamily: FontFamily.medium, color: colors.secondaryAccent },
  page: { width: '100%', maxWidth: 640, alignSelf: 'center', paddingBottom: 64 },
});
