import type { HoldTouch } from './holdTouchProps';

/** Lists of a device let go of a finger when they are told not to scroll. */
export const holdTouch: HoldTouch = () => () => {};
