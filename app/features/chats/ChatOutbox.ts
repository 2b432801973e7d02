import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { backend } from '@/platform/backend';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { dropUnsent, unsentBy } from './unsentMessages';

/** Sends what lies unsent on this device as soon as there is a way, even if nobody opens its chat again. */
class ChatOutbox {
  private subscriptions: { unsubscribe(): void }[] = [];
  private stopWatching?: () => void;

  initialize() {
    const events = EventManager.getInstance();
    this.subscriptions = [
      events.subscribeEvent(EventType.USER_LOGIN, this.watch),
      events.subscribeEvent(EventType.USER_LOGOUT, this.rest),
    ];
    this.watch();
  }

  release() {
    for (const subscription of this.subscriptions.splice(0)) subscription.unsubscribe();
    this.rest();
  }

  private watch = () => {
    this.rest();
    if (!ApplicationManager.getInstance().getUser()?.firebaseId) return;
    this.stopWatching = backend.documents.watchConnection(isConnected => {
      if (isConnected) void this.send();
    });
  };
  private rest = () => {
    this.stopWatching?.();
    this.stopWatching = undefined;
  };

  /** What is sent twice counts once, so an open chat may do the same. What fails waits, and so does what came after it. */
  private async send() {
    const firebaseId = ApplicationManager.getInstance().getUser()?.firebaseId;
    const messages = firebaseId ? await unsentBy(firebaseId) : [];
    if (!messages.length) return;
    const { retrieveChat, sendMessage } = await import('@/api/chats');
    const stuck = new Set<string | null>();
    for (const message of messages) {
      if (stuck.has(message.chatId)) continue;
      try {
        const chat = await retrieveChat(message.chatId!);
        if (!chat) continue;
        await sendMessage(chat, message);
        await dropUnsent([message.id]);
      } catch (failure) {
        error('ChatOutbox/send', failure);
        stuck.add(message.chatId);
      }
    }
  }
}

export const chatOutbox = new ChatOutbox();
