/*
 * Sets the label's text in the caption style that LitePalette provides.
 */
import { liteCaption } from './LitePalette';

export default { label_text: liteCaption } as const;
