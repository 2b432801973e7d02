import { timeDifferencePrettyDaysHour } from '@/foundation/format/dates';
import { getDateFromFirestoreTimesTamp } from '@/foundation/format/readDate';
import { session } from '@/foundation/session';
import { Model, type OneOf, twinOf } from '../Model';

export const ChatMode = {
  CONVERSATION: 'conversation', // assumed
  /** Between somebody and the support agents. */
  SUPPORT: 'support', // assumed
} as const;
export type ChatMode = OneOf<typeof ChatMode>;

export const ChatReceptorType = {
  USER: 'user', // assumed
  UNKNOWN: 'unknown', // assumed
} as const;
export type ChatReceptorType = OneOf<typeof ChatReceptorType>;

/** The colours with which people mark their conversations. */
export const Flag = {
  BLUE: 'blue', // assumed
  GREEN: 'green', // assumed
  RED: 'red', // assumed
  YELLOW: 'yellow', // assumed
} as const;
export type Flag = OneOf<typeof Flag>;

/** How one person takes part in a chat. Name and picture are those of the day on which the person joined. */
export interface ChatMember {
  userId: number | null;
  /** The sign-in's id, which is also the member's key. */
  firebaseId: string;
  fullName: string;
  image: string | null;
  /** False once the person has deleted the chat; the next message brings it back. */
  active: boolean;
  /** What came before is not shown to the person. */
  activeAt: Date;
  /** When the person last looked. */
  updatedAt: Date;
  unread: number;
  flag: Flag | null;
  archive: boolean;
  /** Answers for the support. */
  agent: boolean;
}

/** A conversation as all its members' devices share it. `api/chats.ts` writes it. */
export class Chat extends Model {
  id: string | null = null;
  mode: ChatMode | null = null;
  receptorType: ChatReceptorType | null = null;
  members: Record<string, ChatMember> | null = null;
  lastMessage: { createdAt: Date; text: string } | null = null;
  createdAt: Date | null = null;

  /** The clock of the store is not known until it has written: until then it is now. */
  protected override normalize() {
    const read = getDateFromFirestoreTimesTamp;
    if (this.createdAt) this.createdAt = read(this.createdAt);
    if (this.lastMessage) this.lastMessage.createdAt = read(this.lastMessage.createdAt);
    for (const member of Object.values(this.members ?? {})) {
      member.activeAt = read(member.activeAt);
      member.updatedAt = read(member.updatedAt);
    }
  }

  // Members ------------------------------------------------------------------------------------------------------------

  getCurrentFirebaseId() {
    return session().getUser()?.firebaseId ?? '';
  }

  /** Where the store keeps one field of one member. */
  getMemberField(firebaseId: string, field: keyof ChatMember) {
    return `members.${firebaseId}.${field}`;
  }

  getAllMembers() {
    return Object.values(this.members ?? {});
  }

  /** The signed-in person. */
  getSender() {
    return this.members?.[this.getCurrentFirebaseId()] ?? null;
  }

  getAllReceivers() {
    const own = this.getCurrentFirebaseId();
    return this.getAllMembers().filter(({ firebaseId }) => firebaseId !== own);
  }

  /** The other person of a conversation. Those who answer for the support see who has asked, not each other. */
  getReceiver() {
    const receivers = this.getAllReceivers();
    return receivers.find(({ agent }) => !agent) ?? receivers[0] ?? null;
  }

  // What is shown ------------------------------------------------------------------------------------------------------

  /** Whether there is a shared document already. */
  isInitialized() {
    return this.id !== null;
  }

  /** Whether the signed-in person can write here. */
  isChatActive() {
    return this.isInitialized() && this.getSender()?.active === true;
  }

  /** Nothing for somebody who came back after it. */
  getLastMessageText() {
    if (!this.lastMessage?.text || !this.members) return null;
    const sender = this.getSender();
    return sender && sender.activeAt > this.lastMessage.createdAt ? null : this.lastMessage.text;
  }

  getFormattedLastMessageTime() {
    return this.lastMessage && timeDifferencePrettyDaysHour(this.lastMessage.createdAt);
  }

  getSerialized() {
    return new ChatSerialized(JSON.stringify(this));
  }
}
export class ChatSerialized extends twinOf(() => Chat) {}
