import type { Palette } from '@/foundation/palette';
import { theme } from '../base/theme';

export default (colors: Palette) => ({
  content: {
    width: '100%',
    height: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
    overflow: 'hidden',
  },
  loading_shade: { ...theme(colors).absolute_fill, backgroundColor: colors.overlayDark, opacity: 0.5 },
  loading_container: { ...theme(colors).absolute_fill, alignItems: 'center', justifyContent: 'center' },
  edit_container: {
    position: 'absolute',
    right: 4,
    top: 4,
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 14,
  },
});
