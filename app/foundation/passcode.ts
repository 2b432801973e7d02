/** The passcode of the settings has at least so many characters. Only the server knows it, and judges what is entered. */
export const PASSCODE_LENGTH = 6;
