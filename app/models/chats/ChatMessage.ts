import { formatDateHour } from '@/foundation/format/dates';
import { session } from '@/foundation/session';
import { newUuid } from '@/foundation/uuid';
import { Model, type OneOf } from '../Model';
import type { ChatMember, ChatReceptorType } from './Chat';

export const ChatMessageType = {
  TEXT: 'text', // assumed
  /** Shows an appointment. */
  SERVICE: 'service', // assumed
} as const;
export type ChatMessageType = OneOf<typeof ChatMessageType>;

export class ChatMessage extends Model {
  static override dates = ['createdAt'];
  /** Made by the writing device, so that the message is known again when it comes back. */
  id: string | null = null;
  chatId: string | null = null;
  receptorType: ChatReceptorType | null = null;
  type: ChatMessageType | null = null;
  text: string | null = null;
  senderFirebaseId: string | null = null;
  /** Everybody who was in the chat, the writer too: nobody else ever sees the message. */
  receivers: string[] | null = null;
  createdAt: Date | null = null;

  /** A text of the signed-in person to these members. */
  static createTextMessage(text: string, members: readonly ChatMember[]) {
    const message = new ChatMessage();
    message.id = newUuid();
    message.type = ChatMessageType.TEXT;
    message.text = text;
    message.senderFirebaseId = session().getUser()?.firebaseId ?? null;
    message.receivers = members.map(({ firebaseId }) => firebaseId);
    message.createdAt = new Date();
    return message;
  }

  /** Whether somebody who last looked at that time has seen it. */
  isRead(lookedAt: Date | null) {
    return lookedAt !== null && this.createdAt !== null && lookedAt >= this.createdAt;
  }

  getFormattedTime() {
    return formatDateHour(this.createdAt);
  }
}
