/** The address of a feed as it is kept, however somebody has copied it; null for what is none. */
export function httpsFeedUrl(typed: string): string | null {
  const text = typed.trim().replace(/^(webcals?|http):\/\//i, 'https://');
  if (!text || /\s/.test(text)) return null;
  const address = /^https:\/\//i.test(text)
    ? text.replace(/^https/i, 'https')
    : text.startsWith('//')
      ? `https:${text}`
      : /^[a-z][a-z\d+.-]*:\/\//i.test(text)
        ? null
        : `https://${text.replace(/^\/+/, '')}`;
  try {
    return address && new URL(address).hostname ? address : null;
  } catch {
    return null;
  }
}
