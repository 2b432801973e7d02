/*
 * Overrides for the lite look; minHeight 0 is needed because the normal minimum of 64 would win
 * over a height of 48.
 */
import { liteCaption } from '../base/LitePalette';

export const getLiteContainerHeight = () => 48;

export default {
  container: { minHeight: 0, height: getLiteContainerHeight() },
  title_text: { ...liteCaption, marginBottom: 10 },
} as const;
