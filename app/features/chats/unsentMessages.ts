import { error } from '@/foundation/logs/errors';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ChatMessage } from '@/models/chats/ChatMessage';

// Messages lie on the disk until the store has them: whoever loses the network, or closes the application, loses none.

const { MESSAGES_UNSENT } = ApplicationPreference;
const database = () => DatabaseManager.getInstance();

const readAll = async (): Promise<ChatMessage[]> =>
  JSON.parse((await database().getPreference(MESSAGES_UNSENT)) || '[]').map((one: object) =>
    new ChatMessage().deserialize(one),
  );

/** One after the other, or the later one would bring back what the earlier one has taken away. */
let turn: Promise<unknown> = Promise.resolve();
function change(work: (messages: ChatMessage[]) => ChatMessage[]) {
  turn = turn
    .then(async () => database().setPreference(MESSAGES_UNSENT, JSON.stringify(work(await readAll()))))
    .catch(failure => error('unsentMessages', failure));
  return turn;
}

export const keepUnsent = (message: ChatMessage) =>
  change(all => [...all.filter(({ id }) => id !== message.id), message]);
export const dropUnsent = (ids: readonly (string | null)[]) => change(all => all.filter(({ id }) => !ids.includes(id)));

/** What somebody has written on this device and could not send, in its order. */
export async function unsentBy(firebaseId: string): Promise<ChatMessage[]> {
  await turn;
  return (await readAll()).filter(one => one.senderFirebaseId === firebaseId);
}
export const unsentOf = async (chatId: string | null, firebaseId: string) =>
  (await unsentBy(firebaseId)).filter(one => one.chatId === chatId);
