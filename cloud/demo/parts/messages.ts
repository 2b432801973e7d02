/*
 * Fills the notices of the active team and writes their chats, both dated as if they had come in
 * over the last days. Notices go first: old ones are forgotten, new ones are built from existing
 * orders, visits, stock and a new applicant, and then told one by one and dated back. Chats follow
 * from the shop's talks and are shared directly under fixed paths. Staff, items and orders have to
 * exist before.
 */
import { startOfDay } from '@/foundation/format/dates';
import { type ChatMember, ChatMode, ChatReceptorType } from '@/models/chats/Chat';
import { ChatMessageType } from '@/models/chats/ChatMessage';
import { levelOf, lowStockNotice } from '../../families/inventory/low';
import { appointmentNotice, type News, orderNotice } from '../../families/orders/notices';
import { servicesOf } from '../../families/orders/refresh';
import { memberNotice, newcomerNotice } from '../../families/team/notices';
import { forgetNotices, MESSAGES, managersOf, type Notice, notify } from '../../rest/notices';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop, Talk } from '../Shop';

/**
 * Turns the hours by which notices are dated back into milliseconds.
 */
const HOUR_MS = 60 * 60 * 1000;

/**
 * Turns a day count and a clock time into a moment that has already passed.
 */
function at(daysAgo: number, hour: string) {
  const date = startOfDay(new Date(), -daysAgo);
  const [hours, minutes] = hour.split(':').map(Number);
  date.setHours(hours, minutes);
  // Nobody has written later than now, and everything keeps its order.
  const left = 24 * 60 - hours * 60 - minutes;
  // The limit lies 5 seconds before now for each minute left in that day. At 10:00, messages of
  // 18:00 and 18:30 move to 9:30:00 and 9:32:30, so the later one stays later.
  return new Date(Math.min(+date, Date.now() - left * 5_000));
}

/**
 * First names serve as keys here; if two users share one, the first is taken.
 */
const colleague = (records: Records, firstName: string) => records.list('users', 'system', { firstName })[0];

/** The first of the two has not read what the other one has written today. */
function talk(records: Records, { between, lines }: Talk, place: string) {
  const people = between.map(name => colleague(records, name));
  const id = `demo-${place}`;
  // Ids come from the talk's place and the line number, so another run writes to the same paths.
  const written = lines.map(([daysAgo, hour, who, text], line) => ({
    id: `${id}-${line}`,
    chatId: id,
    receptorType: ChatReceptorType.USER,
    type: ChatMessageType.TEXT,
    text,
    senderFirebaseId: colleague(records, who).firebaseId,
    receivers: people.map(({ firebaseId }) => firebaseId),
    createdAt: at(daysAgo, hour),
    isOfToday: !daysAgo,
  }));
  // The lines must be in order of time, and there must be at least one, because the ends of the
  // list give the chat its dates and last message.
  const [first, last] = [written[0], written.at(-1)!];
  const members = people.map((person, index): ChatMember => {
    // Only the first person has unread messages: those of today by somebody else. Their updatedAt
    // is set a millisecond before the first of them, while a member who has read everything gets
    // the time of the last message.
    const unread = index ? [] : written.filter(one => one.isOfToday && one.senderFirebaseId !== person.firebaseId);
    return {
      userId: person.id,
      firebaseId: person.firebaseId,
      fullName: `${person.firstName} ${person.lastName}`,
      image: person.resourceUrl ?? null,
      active: true,
      activeAt: first.createdAt,
      updatedAt: unread.length ? new Date(+unread[0].createdAt - 1) : last.createdAt,
      unread: unread.length,
      flag: null,
      archive: false,
      agent: false,
    };
  });
  records.share(`chats/${id}`, {
    id,
    mode: ChatMode.CONVERSATION,
    receptorType: ChatReceptorType.USER,
    members: Object.fromEntries(members.map(member => [member.firebaseId, member])),
    lastMessage: { text: last.text, createdAt: last.createdAt },
    createdAt: first.createdAt,
  });
  // isOfToday serves only the count of unread messages and is taken off before sharing.
  for (const { isOfToday, ...message } of written) records.share(`chats/${id}/messages/${message.id}`, message);
}

/** A week behind the bell of each, the newest unread. */
function fillBells(records: Records, owner: OwnerPath, shop: Shop) {
  // Read before the applicant is added below, so the newcomer gets no notices.
  const team = records.list('business-users', owner, { status: 'active' });
  // The past of a shop is made by its own rules, which have told everybody.
  for (const { userId, businessId } of team) forgetNotices(records, businessId, userId);
  // The message just told is picked up as the user's newest by id, so nothing else may be told to
  // that user in between. Notices up to 24 hours old stay unread: one of 20 hours is unread, one
  // of 28 is read.
  const tellAt = (hoursAgo: number, userId: number, notice: Notice) => {
    notify(records, null, [userId], notice);
    const [message] = records.find(MESSAGES, `users/${userId}`, { order: '-id', limit: 1 });
    records.update(message, {
      createdAt: new Date(Date.now() - hoursAgo * HOUR_MS).toISOString(),
      isRead: hoursAgo > 24,
    });
  };
  const [firstName, lastName] = shop.applicant.split(' ');
  const user = { firstName, lastName, code: `${firstName}-${shop.code}`.toLowerCase(), type: 'professional' };
  const { id } = records.insert('users', 'system', { ...user, role: 'client', status: 'active', state: 'normal' });
  const businessId = Number(owner.split('/')[1]);
  const request = { userId: id, businessId, role: 'professional', status: 'requested' };
  // A membership still waiting for approval, which the managers' join request notice is about.
  const applicant = records.insert('business-users', owner, request);
  const orders = records.find('orders', owner, { where: { orderStatus: 'in-progress' }, order: '-id', limit: 1 });

  // The first tracked item without a stock recipe that is low but not gone: with a minimum of 5, a
  // level of 3 fits, while 0 and 6 do not. Without a minimum nothing fits.
  const short = records
    .find('items', owner, { where: { allowedStock: true } })
    .map(item => ({ item, left: levelOf(records, owner, item.id) }))
    .find(({ item, left }) => !item.stockRecipe && left > 0 && left <= (item.minStock ?? 0));

  for (const member of team) {
    const { userId } = member;
    const isManager = managersOf(records, owner).includes(userId);
    const ahead = { professionalUserId: userId, reservationDate: { from: new Date().toISOString() } };
    // The next three visits of this person from now on, soonest first.
    const visits = records.find('services', owner, { where: ahead, order: 'reservationDate', limit: 3 });
    // One entry for each possible visit, as kind and hours ago. Raising the limit of three above
    // needs more entries here, or the lookup by position fails.
    const news: [News, number][] = [
      ['booked', 76],
      ['moved', 28],
      ['booked', 3],
    ];
    // Everybody gets the notice about the role and those about visits; stock, join request and the
    // running order go to managers alone.
    const week: [hoursAgo: number, notice: Notice][] = [
      [150, memberNotice(records, member, 'role')],
      ...visits.map((visit, at): [number, Notice] => [
        news[at][1],
        appointmentNotice(records, owner, visit, news[at][0]),
      ]),
      ...(isManager ? [[52, newcomerNotice(records, applicant, 'join_request')] as [number, Notice]] : []),
      ...(isManager && short ? [[20, lowStockNotice(owner, short.item, short.left)] as [number, Notice]] : []),
      ...(isManager
        ? orders.map((order): [number, Notice] => [
            1,
            orderNotice(records, owner, order, servicesOf(records, order.id)),
          ])
        : []),
    ];
    // Told from the oldest to the newest, so that ids rise along with the dates.
    for (const [hoursAgo, notice] of week.sort(([one], [other]) => other - one)) tellAt(hoursAgo, userId, notice);
  }
  for (const { userId } of team) {
    // A loop of its own after all the telling, so no later notice can follow the clearing.
    const { firebaseId } = records.get('users', userId)!;
    // Nobody is alerted of what was days ago.
    records.share(`users/${firebaseId}/notifications`, null);
  }
}

/** What the team has written to each other, and what it was told in the last days. */
export function createMessages(records: Records, owner: OwnerPath, shop: Shop) {
  fillBells(records, owner, shop);
  // The shop's code is part of the id and keeps the chats of several shops apart.
  for (const [place, one] of shop.talks.entries()) talk(records, one, `${shop.code}-${place}`);
}
