/**
 * Draws 20 characters, each evenly from these 62, on the device itself and without looking for
 * duplicates.
 */
const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

export const newDocumentId = () =>
  Array.from({ length: 20 }, () => LETTERS[Math.floor(Math.random() * LETTERS.length)]).join('');
