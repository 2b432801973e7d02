import { bytes } from './bytes';

const ESC = 27;
const GS = 29;

/** What printers of this language obey; each command is a buffer of its own. */
export const PrinterCommand = {
  INIT: bytes(ESC, 64),
  /** Without it some printers read two letters as one Chinese character. */
  TEXT_MODE_SINGLE_BYTE: bytes(28, 46),
  ALIGN: {
    LEFT: bytes(ESC, 97, 0),
    CENTER: bytes(ESC, 97, 1),
    RIGHT: bytes(ESC, 97, 2),
  },
  TEXT_SIZE: {
    NORMAL: bytes(ESC, 33, 0),
    DOUBLE_HEIGHT: bytes(ESC, 33, 16),
    DOUBLE_WIDTH: bytes(ESC, 33, 32),
    DOUBLE_WIDTH_HEIGHT: bytes(ESC, 33, 48),
  },
  BOLD: { ENABLE: bytes(ESC, 69, 1), DISABLE: bytes(ESC, 69, 0) },
  LINE_FEED: bytes(10),
  CUT: { FULL: bytes(GS, 86, 0) },
  /** A pulse on the drawer's first pin: 50 ms long, with half a second of rest. */
  OPEN_DRAWER: bytes(ESC, 112, 0, 25, 250),
};
