/*
 * Keeps the public page of an account and finds it by its web name. A page begins when name
 * inserts its row; until then read refuses with 404. Renaming leaves a row with the former name
 * behind, and findPresence falls back on that when no page has the name now. What the answers
 * return goes through withButtons, so staff and the written page work with the same switches and
 * buttons.
 */
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { toPublicLink, toWebName } from '@/models/presence/publicLinks';
import { CatalogTheme, WebPresence, WebPresenceButton } from '@/models/presence/WebPresence';
import { Refusal } from '../http';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { readAs } from '../rest/fields';
import { type OwnerPath, ownerFields, type Records, type Row } from '../rest/records';
import { type Answer, byManager, byStaff } from '../rest/who';
import { switchesOf } from './presence/storeTerms';

const PRESENCES = 'web-presences';
/** Codes that were printed with an earlier name go on leading to the page, until somebody else takes that name. */
const FORMER = 'former-web-names';

/**
 * An account is taken to have one page: the first row listed is the page, and name updates it
 * instead of inserting a second.
 */
const known = (records: Records, owner: OwnerPath): Row | undefined => records.list(PRESENCES, owner)[0];

/**
 * The switches come after the spread so that they replace unset values: a page without
 * allowPaymentStore reads as true, one with false stays false. Buttons are rows of their own,
 * looked up under the owner of the page because findPresence knows only a name.
 */
const withButtons = (records: Records, presence: Row): Row => ({
  ...presence,
  ...switchesOf(presence),
  buttons: records.list('web-presence-buttons', records.ownerOf(presence.id), { webPresenceId: presence.id }),
});

/** The page that everybody finds under this name. */
export function findPresence(records: Records, webName: string): Row | null {
  const [current] = records.list(PRESENCES, null, { webName });
  // Several pages may have given up the same name in turn; reversed, the last row listed wins.
  const [former] = current ? [] : records.list(FORMER, null, { webName }).reverse();
  // The former row holds the id of the page and not its next name, so after renaming from a to b
  // to c both a and b lead straight to c.
  const found = current ?? (former && records.get(PRESENCES, former.webPresenceId));
  return found ? withButtons(records, found) : null;
}

const read: Answer = ({ records, owner }) => {
  const presence = known(records, owner);
  if (!presence) throw new Refusal(404, ErrorReferences.WEB_PRESENCE_NOT_FOUND, 'This page has no name yet');
  return withButtons(records, presence);
};

/** Names the page, and begins it with that. Of two devices that begin it the second one gives it another name. */
const name: Answer = ({ records, owner, body }) => {
  const webName = toWebName(String(body.webName ?? ''));
  if (webName.length < 3) throw new Refusal(400, 'web_presence/name', 'This name is too short for an address');
  const presence = known(records, owner);
  // The page's own row does not count, so sending the present name again passes. Without a page
  // yet, any row with this name refuses it.
  if (records.list(PRESENCES, null, { webName }).some(({ id }) => id !== presence?.id))
    throw new Refusal(409, 'web_presence/name_taken', 'Another shop has this name already');
  const createdAt = new Date().toISOString();
  if (!presence)
    return withButtons(
      records,
      records.insert(PRESENCES, owner, {
        ...ownerFields(owner),
        webName,
        catalogEnabled: true,
        catalogTheme: CatalogTheme.LIGHT,
        createdAt,
      }),
    );
  // An unchanged name leaves no former row. The old name is put away before the update below
  // writes the new one.
  if (presence.webName !== webName)
    records.insert(FORMER, owner, { webName: presence.webName, webPresenceId: presence.id, createdAt });
  return withButtons(records, records.update(presence, { webName }));
};

const themes: unknown[] = Object.values(CatalogTheme);

/** Only what was sent changes. */
const update: Answer = call => {
  const presence = ownRecord(call, PRESENCES, call.params.webPresenceId);
  // Takes out what a device may not set here: identity, owner and time of creation stay as they
  // are, buttons have their own resource, and webName has to go through name, which checks its
  // length and whether it is taken.
  const { id, userId, businessId, webName, buttons, createdAt, ...change } = readAs(WebPresence, call.body);
  // A theme that was not sent is no error, as the stored one then stays.
  if (change.catalogTheme !== undefined && !themes.includes(change.catalogTheme))
    throw new Refusal(400, 'web_presence/theme', 'There is no such theme');
  return withButtons(call.records, call.records.update(presence, change));
};

/** Everybody may press it. */
function prepareButton(_: Call, row: Record<string, any>) {
  // A label of blanks trims to nothing and is refused, as is an address for which toPublicLink
  // gives nothing, such as one that begins with javascript:. What is stored is the link it
  // returned, not the text that was sent.
  const [label, url] = [String(row.label ?? '').trim(), toPublicLink(row.url)];
  if (!label || !url) throw new Refusal(400, 'web_presence/button', 'A button needs a word and an address');
  return { ...row, label, url };
}

/** The public page of an account: its name, its accounts elsewhere, its buttons, and what of the catalog it shows. */
export const presence: Family = {
  models: {
    [PRESENCES]: WebPresence,
    [FORMER]: { webName: 'text', webPresenceId: 'number', createdAt: 'date' },
  },
  rules: {
    'GET PRESENCES_BUSINESS_RETRIEVE': byStaff(read),
    'POST PRESENCES_BUSINESS_CREATE_NAME': byManager(name),
    'PUT PRESENCES_BUSINESS_UPDATE_NAME': byManager(name),
    'PUT PRESENCES_BUSINESS_UPDATE': byManager(update),
  },
  resources: {
    'web-presence-buttons': byManager({
      model: WebPresenceButton,
      list: 'webPresenceButtons',
      unnamed: true,
      parent: 'webPresenceId',
      refs: { webPresenceId: PRESENCES },
      prepare: prepareButton,
    }),
  },
};
