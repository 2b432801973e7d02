import type { Palette } from '@/foundation/palette';
import { theme } from '@/ui/base/theme';

/** The ground of whatever stands side by side in a strip. */
export const cardGround = (colors: Palette) => ({
  ...theme(colors).elevation2,
  backgroundColor: colors.secondaryContent,
  borderWidth: 1,
  borderColor: colors.borderContent,
  borderRadius: 8,
  overflow: 'hidden' as const,
});
