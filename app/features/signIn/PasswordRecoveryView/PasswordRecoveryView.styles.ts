/*
 * Styles for the password recovery screen: one narrow, centred column on a scrolling background.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/**
 * The content grows to at least the full height, so its background leaves no gap under a short
 * form. The column fills a phone's width and stops at 400 on wider windows.
 */
export default (colors: Palette) => ({
  scroll_content: { flexGrow: 1, paddingHorizontal: 24, backgroundColor: colors.secondaryContent },
  container: { alignSelf: 'center', width: '100%', maxWidth: 400 },
  space: { height: 44 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText },
  subtitle_text: {
    marginTop: 8,
    marginBottom: 28,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    lineHeight: 23,
    color: colors.secondaryText,
  },
  action: { marginTop: 24 },
});
