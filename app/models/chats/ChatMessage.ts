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

/** What is shown of an appointment in a chat, as it was when somebody wrote about it. */
export interface ChatService {
  id: number | null;
  name: string;
  /** Where, and how long it takes. */
  place: string | null;
  minutes: number;
  reservationDate: string | null;
  /** Of the clocks by which people come. */
  timezone?: string | null;
  price: number | null;
  currency: string | null;
}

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
  /** Of a message of type `SERVICE`. */
  service: ChatService | null = null; // assumed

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

  /** An appointment of which the signed-in person writes. */
  static createServiceMessage(service: ChatService, members: readonly ChatMember[]) {
    const message = ChatMessage.createTextMessage(service.name, members);
    message.type = ChatMessageType.SERVICE;
    message.service = service;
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
