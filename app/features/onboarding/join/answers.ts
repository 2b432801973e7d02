import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { BusinessUser } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

/** The request is made, whatever becomes of this: the person as the server has her now shows it on her home. */
export async function tellOfRequest(member: BusinessUser) {
  await ApplicationManager.getInstance()
    .loadUser()
    .catch(failure => error('BusinessJoinExpressView/handleOnCompletion', failure));
  EventManager.getInstance().dispatchEvent(EventType.BUSINESS_USER_CHANGED, member);
}
