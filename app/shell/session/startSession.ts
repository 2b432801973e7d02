import { ConnectionManager } from '@/api/ConnectionManager';
import { coalesceByKey } from '@/api/core/coalesce';
import { EventManager, EventType } from '@/foundation/EventManager';
import { ApplicationManager } from './ApplicationManager';
import { StateManager } from './StateManager';
import { renewSession } from './start';

/** Finds out who is signed in, and lets the screens follow. Whoever asks meanwhile gets the same outcome. */
export const startSession = () =>
  coalesceByKey('startSession', async () => {
    await StateManager.getInstance().ready;
    const hasNews = await ConnectionManager.getInstance().recall(() =>
      ApplicationManager.getInstance().initializeSession(),
    );
    EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
    hasNews().then(isOutdated => {
      if (isOutdated) renewSession();
    });
  });
