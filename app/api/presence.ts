/*
 * Reads, names and edits a public page and manages its buttons. The page's name, its other fields
 * and its buttons each have their own addresses, so a change to one does not send the others.
 * Methods that touch a button or the page's fields need the page's id, which the WebPresence read
 * or created beforehand supplies.
 */
import { WebPresence, WebPresenceButton } from '@/models/presence/WebPresence';
import { ApiCore, type Id } from './core/ApiCore';
import { atOwner } from './core/address';
import { one, simple } from './core/answers';
import { pick } from './core/wire';
import { url } from './urls/presence';

/**
 * The button's own id is left out; an update carries it in the address. `webPresenceId` in the
 * body comes from the button, while the one in the address comes from the argument, so the caller
 * has to keep the two equal.
 */
const buttonRecord = (button: WebPresenceButton) => pick(button, 'label', 'url', 'webPresenceId');

/** What can be changed of a page besides its name and its buttons. */
export type PresenceChange = Partial<Omit<WebPresence, 'id' | 'userId' | 'businessId' | 'webName' | 'buttons'>>;

/** The public page of a business, or of whoever works alone. */
export class PresenceApi extends ApiCore {
  retrieveWebPresence(userId: Id, businessId: Id) {
    return this.get(atOwner(url.PRESENCES_USERS_RETRIEVE, { userId, businessId }), one(WebPresence));
  }

  createWebPresenceName(userId: Id, businessId: Id, webName: string) {
    return this.post(atOwner(url.PRESENCES_USERS_CREATE_NAME, { userId, businessId }), { webName }, one(WebPresence));
  }

  updateWebPresenceName(userId: Id, businessId: Id, webName: string) {
    return this.put(atOwner(url.PRESENCES_USERS_UPDATE_NAME, { userId, businessId }), { webName }, one(WebPresence));
  }

  /** Sends what changes and nothing else: a colleague may have changed the rest meanwhile. */
  updateWebPresence(userId: Id, businessId: Id, webPresenceId: Id, presence: PresenceChange) {
    const address = atOwner(url.PRESENCES_USERS_UPDATE, { userId, businessId, webPresenceId });
    // The object goes out as it is. PresenceChange keeps the name and the buttons away at compile
    // time only, so build a small object with the changed fields instead of passing a whole
    // WebPresence.
    return this.put(address, presence, one(WebPresence));
  }

  createWebPresenceButton(userId: Id, businessId: Id, webPresenceId: Id, button: WebPresenceButton) {
    const address = atOwner(url.PRESENCES_USERS_BUTTON_CREATE, { userId, businessId, webPresenceId });
    return this.post(address, buttonRecord(button), one(WebPresenceButton));
  }

  updateWebPresenceButton(
    userId: Id,
    businessId: Id,
    webPresenceId: Id,
    webPresenceButtonId: Id,
    button: WebPresenceButton,
  ) {
    const values = { userId, businessId, webPresenceId, webPresenceButtonId };
    return this.put(atOwner(url.PRESENCES_USERS_BUTTON_UPDATE, values), buttonRecord(button), one(WebPresenceButton));
  }

  deleteWebPresenceButton(userId: Id, businessId: Id, webPresenceId: Id, webPresenceButtonId: Id) {
    const values = { userId, businessId, webPresenceId, webPresenceButtonId };
    return this.delete(atOwner(url.PRESENCES_USERS_BUTTON_DELETE, values), simple);
  }
}
