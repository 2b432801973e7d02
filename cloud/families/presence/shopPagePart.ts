/*
 * Answers GET requests under /shops/ with the HTML page of a shop. The answer settles the
 * language, show finds the shop by name and either redirects, reports it missing or asks write for
 * the page, and write calls pageOf and catalogOf only when nothing in the shop's records has
 * changed the version since the last time. Written pages are kept zipped in a map that requests
 * share, and the version serves as the etag, so browsers can be told that theirs still holds.
 */
import { gzipSync } from 'node:zlib';
import { getPrettyDuration } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { fillText, inLanguage, textsOf } from '@/foundation/texts/Localization';
import { presencePage } from '@/foundation/texts/presences/presencePage';
import { BusinessCategory } from '@/models/business/BusinessCategory';
import { SOCIAL_NETWORKS, toPublicLink, toSocialLink } from '@/models/presence/publicLinks';
import { pathOfFile } from '../../files';
import type { Answer, Exchange } from '../../http';
import { fullNameOf } from '../../identity/people';
import { type ShopPage, type ShownPicture, writeShopPage } from '../../papers/shopPage';
import { groupBy } from '../../rest/groupBy';
import { languageOf } from '../../rest/language';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { CloudPart } from '../../server';
import { byPriority, cardPrices } from '../catalog/items';
import { findPresence } from '../presence';

const texts = textsOf(presencePage);

/** No name that a shop chooses can hide another address of this cloud. */
const PREFIX = '/shops/';
/**
 * With no-cache a browser may keep the page but has to ask again before it shows it, which the
 * etag makes cheap. The content policy starts from nothing and allows pictures and inline styles,
 * so a script would not run even if one got into the page.
 */
const HEADERS = {
  'content-type': 'text/html; charset=utf-8',
  'content-security-policy':
    "default-src 'none'; img-src 'self' https: data:; style-src 'unsafe-inline'; frame-ancestors 'none'; base-uri 'none'",
  'referrer-policy': 'strict-origin-when-cross-origin',
  // A changed price shows at the next look.
  'cache-control': 'no-cache',
  vary: 'accept-language',
};
/** All that a page says. */
const MADE_OF = [
  ...['web-presences', 'web-presence-buttons', 'businesses', 'users', 'resources'],
  ...['items', 'item-categories', 'item-assignations', 'entity-options', 'cash-discount-settings'],
];
/** Whoever sells more sees the beginning of each category first. */
const MOST = 600;
const FIRST = 12;
/** Pages that are kept as they were written. */
const KEPT = 100;

/** Photographs come as JPEG; what people save in other forms are logos and drawings. */
function pictureReader(records: Records, owner: OwnerPath) {
  // Types are looked up by the stored url. A picture that has no row here counts as a drawing, not
  // as a photograph.
  const types = new Map(records.list('resources', owner).map(({ url, mimeType }) => [url, mimeType]));
  return ({ resourceUrl }: Row): ShownPicture | null => {
    const address = pathOfFile(resourceUrl ?? '');
    return address ? { address, isPhoto: types.get(address) === 'image/jpeg' } : null;
  };
}

/** What customers may see of the catalog, priced as a card pays it. */
function catalogOf(
  records: Records,
  owner: OwnerPath,
  picture: ReturnType<typeof pictureReader>,
  address: string,
  only: number | null,
): ShopPage['catalog'] {
  const priced = cardPrices(records, owner);
  // An item that never had allowedOnline set is shown; only an explicit false hides it. Hidden
  // items do not count towards MOST either.
  const shown = records.list('items', owner).filter(item => item.allowedOnline !== false && item.status !== 'inactive');
  // Items without a category form a group that no category below picks up, so they do not appear
  // on the page.
  const items = groupBy(shown, ({ itemCategoryId }) => itemCategoryId);
  const draw = (row: Row) => {
    // An item without a price, or with zero, is drawn with no price instead of a zero amount.
    const { name, description, price, currency, duration, type } = priced(row);
    return {
      name: String(name ?? ''),
      text: String(description ?? ''),
      price: price > 0 ? formatAmount(currency, price) : '',
      duration: type === 'service' ? getPrettyDuration(duration) : '',
      picture: picture(row),
    };
  };
  // Categories in which nothing is shown are left out, and an unknown number in only leaves the
  // catalog empty.
  return records
    .list('item-categories', owner)
    .filter(({ id }) => items.has(id) && (!only || id === only))
    .sort(byPriority)
    .map(({ id, name, color }) => {
      const own = items.get(id)!.sort(byPriority);
      // With 601 shown items a category of 40 gives its first 12 and a link to the rest; with 600,
      // or on the page of a single category, all 40 are drawn. The label below counts the whole
      // category, so it says 40.
      const isCut = !only && shown.length > MOST && own.length > FIRST;
      const label = fillText(texts.presence_page_all, { count: String(own.length), name: String(name) });
      return {
        name: String(name),
        color: String(color),
        items: (isCut ? own.slice(0, FIRST) : own).map(draw),
        ...(isCut && { more: { label, url: `${address}?category=${id}` } }),
      };
    });
}

function pageOf(records: Records, presence: Row, language: string, only: number | null): ShopPage {
  const owner = records.ownerOf(presence.id)!;
  // An owner is written as its collection and number, such as businesses/7; the records want the
  // number as a number.
  const [kind, id] = owner.split('/');
  const account = records.get(kind, Number(id))!;
  // Only a person who works alone has a brand of her own. Its name and picture go before her own,
  // and her full name comes last.
  const alone = kind === 'users' ? account.userBrand : null;
  const address = PREFIX + presence.webName;
  const picture = pictureReader(records, owner);
  const category = account.businessCategory;
  // The switch alone promises nothing: it is on until somebody turns it off, so at least one
  // assignation must also allow service on site.
  const visits =
    presence.allowServiceDelivery === true &&
    records.list('item-assignations', owner).some(one => one.allowedServiceTypeOnSite === true);
  return {
    language,
    name: account.name ?? alone?.name ?? fullNameOf(account),
    kind: new BusinessCategory().deserialize(category ?? {}).getName() ?? '',
    theme: presence.catalogTheme === 'dark' ? 'dark' : 'light',
    picture: picture(alone?.resourceUrl ? alone : account),
    offers: [
      presence.allowProductDelivery === true && texts.presence_page_delivery,
      visits && texts.presence_page_visits,
    ].filter(offer => offer !== false),
    networks: SOCIAL_NETWORKS.flatMap(network => {
      const url = toSocialLink(network, presence[network]);
      return url ? [{ network, url }] : [];
    }),
    buttons: (presence.buttons as Row[]).flatMap(({ label, url }) => {
      // The address is checked again when it is drawn, and a button without a usable link is
      // dropped.
      const link = toPublicLink(url);
      return link ? [{ label, url: link }] : [];
    }),
    catalog: presence.catalogEnabled === true ? catalogOf(records, owner, picture, address, only) : [],
    ...(only && { back: { label: texts.presence_page_back, url: address } }),
  };
}

/**
 * Has the full shape of a shop's page, so that a missing one goes through the same writer.
 */
const nothing = (language: string): ShopPage => ({
  ...{ language, name: texts.presence_page_missing, kind: '', theme: 'light', picture: null },
  ...{ offers: [], networks: [], buttons: [], catalog: [] },
});

/** The pages of the shops, for everybody who knows an address or reads a printed code. */
export function shopPagePart(records: Records): CloudPart {
  const written = new Map<string, { etag: string; body: Buffer }>();

  function write(presence: Row, language: string, only: number | null) {
    const owner = records.ownerOf(presence.id)!;
    const key = `${presence.id} ${language} ${only}`;
    // The version covers the collections in MADE_OF. Whatever pageOf comes to read must be named
    // there too, or a change to it leaves the old page standing.
    const etag = `"${records.versionOf(MADE_OF, owner)}"`;
    const known = written.get(key);
    if (known?.etag === etag) return known;
    const page = { etag, body: gzipSync(writeShopPage(pageOf(records, presence, language, only))) };
    // Setting a key that a map already has keeps its old place, so it is deleted first. That way
    // the first key is the page written longest ago, and the 101st page pushes that one out.
    written.delete(key);
    written.set(key, page);
    if (written.size > KEPT) written.delete(written.keys().next().value!);
    return page;
  }

  function show({ method, path, query, headers }: Exchange, language: string): Answer {
    const name = path.slice(PREFIX.length).replace(/\/$/, '').toLowerCase();
    // The name is already in lower case and without a closing slash, so /shops/Harbor-Cafe/ finds
    // harbor-cafe. Other methods and other characters end at the missing page without a search.
    const presence = method === 'GET' && /^[a-z0-9-]+$/.test(name) ? findPresence(records, name) : null;
    if (!presence) return { status: 404, headers: HEADERS, body: Buffer.from(writeShopPage(nothing(language))) };
    // The redirect is a temporary one because another shop may take the old name later, and
    // browsers may remember a permanent one.
    if (presence.webName !== name) return { status: 302, headers: { location: PREFIX + presence.webName } };
    // A missing category gives 0 and a word gives NaN; both become null, which means the whole
    // page.
    const { etag, body } = write(presence, language, Number(query.get('category')) || null);
    if (headers['if-none-match'] === etag) return { status: 304, headers: { ...HEADERS, etag } };
    return { headers: { ...HEADERS, etag, 'content-encoding': 'gzip' }, body };
  }

  return {
    prefix: PREFIX,
    answer: exchange => {
      const asked = languageOf(exchange);
      const language = ['es', 'ca', 'zh'].includes(asked) ? asked : 'en';
      // The texts are read while the page is being written, so all of show has to run inside the
      // chosen language.
      return inLanguage(language, () => show(exchange, language));
    },
  };
}
