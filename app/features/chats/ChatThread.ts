import { followChat, followMessages, retrieveMessages, sendMessage, updateMemberDate } from '@/api/chats';
import { error } from '@/foundation/logs/errors';
import type { Chat } from '@/models/chats/Chat';
import { ChatMessage, type ChatService } from '@/models/chats/ChatMessage';
import { backend } from '@/platform/backend';
import { dropUnsent, keepUnsent, unsentOf } from './unsentMessages';

export interface Line {
  message: ChatMessage;
  /** The other side has seen it. */
  isRead: boolean;
  /** Of her own messages, while the store lacks them. */
  state?: 'sending' | 'failed';
}

interface ThreadHost {
  /** There is something new to show. */
  changed(): void;
  /** Whether the person looks at the chat, so that what comes is read. */
  isSeen(): boolean;
}

/**
 * One open chat: what was written, by whom it was read, and what is still to be sent. Messages go out one after the other,
 * in the order in which they were written, and each again under its own id until the store has it.
 */
export class ChatThread {
  private stored = new Map<string | null, ChatMessage>();
  private waiting: { message: ChatMessage; state: 'sending' | 'failed' }[] = [];
  private stops: (() => void)[] = [];
  private isOver = false;
  private turn: Promise<unknown> = Promise.resolve();

  constructor(
    public chat: Chat,
    private readonly host: ThreadHost,
  ) {}

  async open() {
    const { chat } = this;
    const [known, unsent] = await Promise.all([retrieveMessages(chat), unsentOf(chat.id, chat.getCurrentFirebaseId())]);
    if (this.isOver) return;
    this.take(known);
    this.waiting = unsent.map(message => ({ message, state: 'failed' }));
    this.host.changed();
    const newest = () => [...this.stored.values()].at(-1)?.createdAt ?? this.chat.getSender()?.activeAt ?? null;
    this.stops = [
      followChat(chat, current => {
        this.chat = current;
        this.markRead();
        this.host.changed();
      }),
      followMessages(chat, newest, messages => {
        this.take(messages);
        this.host.changed();
      }),
      // What could not be sent goes out as soon as there is a way.
      backend.documents.watchConnection(isConnected => isConnected && this.sendAgain()),
    ];
  }

  close() {
    this.isOver = true;
    for (const stop of this.stops.splice(0)) stop();
  }

  private take(messages: ChatMessage[]) {
    for (const message of messages) this.stored.set(message.id, message);
    const arrived = this.waiting.filter(({ message }) => this.stored.has(message.id));
    if (!arrived.length) return;
    this.waiting = this.waiting.filter(one => !arrived.includes(one));
    void dropUnsent(arrived.map(({ message }) => message.id));
  }

  /** The oldest first; what the store does not have yet comes last. */
  lines(): Line[] {
    const looked = this.chat.getAllReceivers().map(({ updatedAt }) => +updatedAt);
    const readUntil = looked.length ? new Date(Math.max(...looked)) : null;
    const stored = [...this.stored.values()].sort((one, other) => Number(one.createdAt) - Number(other.createdAt));
    return [
      ...stored.map(message => ({ message, isRead: message.isRead(readUntil) })),
      ...this.waiting.map(({ message, state }) => ({ message, isRead: false, state })),
    ];
  }

  /** Takes the chat's messages off the counts of all her devices, once she has looked at them. */
  markRead() {
    const own = this.chat.getSender();
    if (this.isOver || !own?.unread || !this.host.isSeen()) return;
    own.unread = 0;
    updateMemberDate(this.chat).catch(failure => error('ChatThread/markRead', failure));
  }

  // Sending --------------------------------------------------------------------------------------------------------------

  send(text: string) {
    return this.add(ChatMessage.createTextMessage(text, this.chat.getAllMembers()));
  }

  /** Shows the others of which appointment she writes. */
  sendService(service: ChatService) {
    return this.add(ChatMessage.createServiceMessage(service, this.chat.getAllMembers()));
  }

  private async add(message: ChatMessage) {
    message.chatId = this.chat.id;
    this.waiting.push({ message, state: 'sending' });
    this.host.changed();
    await keepUnsent(message);
    await this.deliver(message);
  }

  /** All that has failed, in its order. */
  sendAgain = () => {
    const failed = this.waiting.filter(({ state }) => state === 'failed');
    for (const { message } of failed) {
      this.setState(message, 'sending');
      void this.deliver(message);
    }
  };

  private setState(message: ChatMessage, state: 'sending' | 'failed') {
    this.waiting = this.waiting.map(one => (one.message === message ? { message, state } : one));
    this.host.changed();
  }

  private deliver(message: ChatMessage) {
    this.turn = this.turn.then(async () => {
      try {
        await sendMessage(this.chat, message);
        // The listener brings it with the time of the store; until then it keeps its place.
        await dropUnsent([message.id]);
      } catch (failure) {
        error('ChatThread/deliver', failure);
        this.setState(message, 'failed');
      }
    });
    return this.turn;
  }
}
