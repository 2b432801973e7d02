import { liteCaption } from '../base/LitePalette';

export default { label_text: liteCaption } as const;
