// What people write of where they can be found, as links for a page that everybody opens.

/** In the order in which they are shown. */
export const SOCIAL_NETWORKS = ['facebook', 'instagram', 'twitter', 'tiktok', 'youtube', 'whatsapp'] as const;
export type SocialNetwork = (typeof SOCIAL_NETWORKS)[number];

/** The end of a web address: `Café Olmo 2` is found under `cafe-olmo-2`. */
export const toWebName = (text: string) =>
  text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .slice(0, 60)
    .replace(/^-|-$/g, '');

/** An address of the web, an e-mail or a phone number, as a link; null for anything else, such as a script. */
export function toPublicLink(text: string | null | undefined): string | null {
  const typed = text?.trim() ?? '';
  if (/^tel:|^\+?[\d\s().-]{6,}$/i.test(typed)) {
    const digits = typed.replace(/[^\d+]/g, '');
    return digits && `tel:${digits}`;
  }
  const [, mail] = /^(?:mailto:)?([^\s@/:?]+@[^\s@/:?]+\.[^\s@/:?]+)$/i.exec(typed) ?? [];
  if (mail) return `mailto:${mail}`;
  const address = /^https?:/i.test(typed) ? typed : `https://${typed}`;
  return /^https?:\/\/[^\s/?#:@]+\.[^\s/?#:@]+(:\d+)?([/?#]\S*)?$/i.test(address) ? address : null;
}

const PLACES: Record<SocialNetwork, string> = {
  facebook: 'facebook.com/',
  instagram: 'instagram.com/',
  twitter: 'x.com/',
  tiktok: 'tiktok.com/@',
  youtube: 'youtube.com/@',
  whatsapp: 'wa.me/',
};
/** The address of a profile, which ends with its name. */
const PROFILE =
  /^(?:https?:\/\/)?(?:[\w-]+\.)*(?:facebook|fb|instagram|twitter|x|tiktok|youtube)\.com\/@?([\w.-]+)\/?$/i;

/** People give a name with or without @, a whole address, or a number that begins with its country. */
export function toSocialLink(network: SocialNetwork, text: string | null | undefined): string | null {
  const typed = text?.trim() ?? '';
  const place = `https://${PLACES[network]}`;
  if (network === 'whatsapp') {
    const digits = typed.replace(/\D/g, '').replace(/^00/, '');
    return digits.length > 6 ? place + digits : null;
  }
  const name = PROFILE.exec(typed)?.[1] ?? typed.replace(/^@/, '');
  if (/^[\p{L}\p{N}._-]+$/u.test(name)) return place + encodeURIComponent(name);
  return typed.includes('/') ? toPublicLink(typed) : null;
}
