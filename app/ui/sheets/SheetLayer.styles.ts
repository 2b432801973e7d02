import { Platform, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { theme } from '../base/theme';

/** Unlike a hidden one, a clipped overflow is not scrolled to a field that takes the focus while still below the edge. */
const clip = (Platform.OS === 'web' ? 'clip' : 'hidden') as ViewStyle['overflow'];

export default (colors: Palette) => ({
  container: { ...theme(colors).absolute_fill, alignItems: 'center', justifyContent: 'flex-end', overflow: clip },
  panel: { width: '100%', outlineStyle: 'none' },
  /** Low sheets stand as one column in the middle of a tablet. */
  panel_column: { maxWidth: theme(colors).tablet_center.maxWidth },
  panel_ground: {
    backgroundColor: colors.primaryBackground,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    overflow: 'hidden',
  },
  content: { flex: 1 },
  content_panning: { touchAction: 'none', userSelect: 'none' },
  handle: { height: 28, touchAction: 'none', cursor: 'grab' },
  handle_button: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  indicator: { width: 40, height: 4, borderRadius: 2, backgroundColor: colors.thirdText },
});
