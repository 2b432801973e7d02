/*
 * Serves the messages behind a person's bell and her settings for them. Listing, counting and
 * archiving start from the same condition, sent and not internal, so the number on the bell fits
 * the list below it. Settings are kept in one row for each type of message, with a field for each
 * channel.
 */
import { MessageSetting, MessageSettingStatus } from '@/models/accounts/MessageSetting';
import { Message, MessageStatus } from '@/models/notifications/Message';
import { Refusal } from '../http';
import { type Call, ownRecord } from '../rest/call';
import type { Family } from '../rest/family';
import { channelsOf, emailOf, MESSAGES, markRead, phoneOf, SETTINGS, TOLD, tellDevices } from '../rest/notices';
import { byStaff } from '../rest/who';

/** Behind the bell, until she takes it away. */
const SHOWN = { status: MessageStatus.SENT, internal: false };

function list({ records, owner, query }: Call) {
  // Missing, negative or unreadable numbers become 0, and a limit of 0 then becomes 25. So
  // limit=-5 gives 25, limit=500 gives 100 and from=2.7 starts at 2.
  const [from, limit] = ['from', 'limit'].map(name => Math.max(0, Math.trunc(Number(query.get(name))) || 0));
  return {
    messages: records.find(MESSAGES, owner, { where: SHOWN, order: '-id', from, limit: Math.min(limit || 25, 100) }),
  };
}

/** How many are unread, by what they are about. */
function count({ records, owner }: Call) {
  const counts: Record<string, number> = {};
  // Only the type is read, not whole messages. A type without unread messages is absent from the
  // answer instead of 0.
  for (const [type] of records.fieldsOf(MESSAGES, owner, ['type'], { where: { ...SHOWN, isRead: false } }))
    counts[type] = (counts[type] ?? 0) + 1;
  return { counts };
}

/**
 * The extra condition narrows what is shown; without one, everything behind the bell goes.
 */
function archive({ records, owner, caller }: Call, where = {}) {
  const found = records.find(MESSAGES, owner, { where: { ...SHOWN, ...where } });
  for (const message of found) records.update(message, { status: MessageStatus.ARCHIVED, isRead: true });
  // Devices show the unread count, which messages already read do not change.
  if (found.some(({ isRead }) => !isRead)) tellDevices(records, caller.user);
}

function archiveOne(call: Call) {
  const message = ownRecord(call, MESSAGES, call.params.messageId);
  if (call.body.status !== MessageStatus.ARCHIVED)
    throw new Refusal(400, 'message/status', 'A message can only be archived');
  // Goes through the common condition once more, so archiving a message a second time finds
  // nothing and changes nothing.
  archive(call, { id: message.id });
}

// Channels -----------------------------------------------------------------------------------------------------------

/** A channel on which nobody reaches her has no state. */
function listSettings({ records, owner, caller }: Call) {
  const reached = { email: emailOf(caller.user), sms: phoneOf(caller.user), push: true };
  const settings = TOLD.map(type => {
    const known: Record<string, unknown> = channelsOf(records, owner, type);
    const states = Object.entries(reached).map(([channel, way]) => [channel, way ? known[channel] : null]);
    return { type, ...Object.fromEntries(states) };
  });
  return { settings };
}

function changeSetting({ records, owner, body }: Call) {
  const { type, channel, status } = body;
  // The channel becomes the name of a field below, so this check also keeps a request from writing
  // to any other field.
  const isKnown =
    TOLD.includes(type) &&
    ['email', 'sms', 'push'].includes(channel) &&
    Object.values(MessageSettingStatus).includes(status);
  if (!isKnown) throw new Refusal(400, 'message/setting', 'There is no such setting');
  // The first change for a type inserts its row; later ones touch only the field of their channel.
  const [row] = records.list(SETTINGS, owner, { type });
  if (row) records.update(row, { [channel]: status });
  else records.insert(SETTINGS, owner, { type, [channel]: status });
}

/** What people are told. */
export const notifications: Family = {
  models: { [MESSAGES]: Message, [SETTINGS]: MessageSetting },
  rules: {
    'GET NOTIFICATION_MESSAGES_RETRIEVE': byStaff(list),
    'GET NOTIFICATION_MESSAGES_COUNTS': byStaff(count),
    'PUT NOTIFICATION_MESSAGES_READ': byStaff(({ records, caller }) => markRead(records, caller.user)),
    'PUT NOTIFICATION_MESSAGES_READ_BY_TYPE': byStaff(({ records, caller, query }) =>
      markRead(records, caller.user, { type: String(query.get('type')) }),
    ),
    'PUT NOTIFICATION_MESSAGES_ARCHIVE': byStaff(call => archive(call)),
    'PUT NOTIFICATION_MESSAGES_STATUS': byStaff(archiveOne),
    'GET NOTIFICATION_SETTINGS_RETRIEVE': byStaff(listSettings),
    'PUT NOTIFICATION_SETTINGS_UPDATE': byStaff(changeSetting),
  },
};
