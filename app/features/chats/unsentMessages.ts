import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { StoredList } from '@/foundation/store/StoredList';
import { ChatMessage } from '@/models/chats/ChatMessage';

// Messages lie on the disk until the store has them: whoever loses the network, or closes the application, loses none.

const unsent = new StoredList(ApplicationPreference.MESSAGES_UNSENT, one => new ChatMessage().deserialize(one));

export const keepUnsent = (message: ChatMessage) =>
  unsent.change(all => [...all.filter(({ id }) => id !== message.id), message]);
export const dropUnsent = (ids: readonly (string | null)[]) =>
  unsent.change(all => all.filter(({ id }) => !ids.includes(id)));

/** What somebody has written on this device and could not send, in its order. */
export async function unsentBy(firebaseId: string): Promise<ChatMessage[]> {
  return (await unsent.read()).filter(one => one.senderFirebaseId === firebaseId);
}
export const unsentOf = async (chatId: string | null, firebaseId: string) =>
  (await unsentBy(firebaseId)).filter(one => one.chatId === chatId);
