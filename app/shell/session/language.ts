import { getLanguage as getDeviceLanguage } from '@/foundation/device';
import { EventManager, EventType } from '@/foundation/EventManager';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { Localization } from '@/foundation/texts/Localization';
import { UserLanguage } from '@/models/accounts/UserDetail';
import { hasProfessionalPermission } from './entity';
import { FOR_ALL, type Languages, state } from './state';
import { write } from './stored';

const languages: string[] = Object.values(UserLanguage);
/** Read once: every date of a list asks for it. */
let ofDevice: UserLanguage | null = null;

export function getLanguage(): UserLanguage {
  ofDevice ??= languages.includes(getDeviceLanguage()) ? getDeviceLanguage() : UserLanguage.ENGLISH;
  const user = state.logged ? state.user : null;
  const own = user && (state.languages[user.id ?? FOR_ALL] ?? user.userDetail?.language);
  return own || state.languages[FOR_ALL] || ofDevice;
}

export function speakTheirLanguage() {
  Localization.setLanguage(getLanguage());
  EventManager.getInstance().dispatchEvent(EventType.LANGUAGE_CHANGED);
}

/**
 * Chooses the language of whoever is signed in, and then writes all that is on the screen anew. Who sets a device up for a
 * business chooses for all who say nothing else; a colleague who came by her PIN never does.
 */
export async function setLanguage(language: UserLanguage) {
  const isForAll = !state.logged || (!state.transientLogged && hasProfessionalPermission());
  const chosen: Languages = { ...state.languages, ...(isForAll && { [FOR_ALL]: language }) };
  if (state.logged && state.user?.id) chosen[state.user.id] = language;
  await write(ApplicationPreference.LANGUAGE, JSON.stringify(chosen));
  state.languages = chosen;
  speakTheirLanguage();
}
