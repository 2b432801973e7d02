/** A card may show the address of its page, and people leave gaps between the digits of a long number. */
export const cardOf = (text: string) =>
  /\/cards\/([\w-]+)\/?$/.exec(text)?.[1] ?? (/^[\d\s]+$/.test(text) ? text.replace(/\s/g, '') : text);
