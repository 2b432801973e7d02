import { LitePalette } from '@/ui/base/LitePalette';
import { COLUMN_WIDTH } from '@/ui/base/theme';

/** Laid out for two thumbs: on a tablet nothing moves further apart than a hand reaches. */
export const litePage = {
  flex: 1,
  width: '100%',
  maxWidth: COLUMN_WIDTH,
  alignSelf: 'center',
  backgroundColor: LitePalette.background,
} as const;
