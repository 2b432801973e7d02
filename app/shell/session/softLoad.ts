import { EventManager, EventType } from '@/foundation/EventManager';
import { hasIntegratedTerminal } from './build';
import { dropRenewedLists } from './referenceLists';
import { inThisSession } from './state';
import { attempt } from './steps';
import { loadMerchants } from './terminals';
import { loadTipSetting } from './tips';

/** Brings up to date what the first screen can do without. */
export const loadSoft = () =>
  inThisSession(
    dropRenewedLists,
    () => hasIntegratedTerminal() || loadMerchants(),
    () => void loadTipSetting(),
  );

/** Runs behind the first screen. Managers wait for its event before they take up their work for this person. */
export const refreshSoftLoadedSession = () =>
  attempt('ApplicationManager/refreshSoftLoadedSession', () =>
    inThisSession(
      // Lists that could not be renewed must not keep payments and printers from starting.
      () => attempt('ApplicationManager/loadSoft', loadSoft),
      () => EventManager.getInstance().dispatchEvent(EventType.USER_LOAD_SOFT),
    ),
  );
