/** Many films begin in the dark. */
export const STILL_AT_S = 1;
export const STILL_WIDTH = 640;
