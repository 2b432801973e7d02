/** In the browser hardware keys reach the hidden field as those of a soft keyboard do. */
export const watchForHardwareKeypad = (_tell: () => void) => () => {};
