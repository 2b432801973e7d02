import { dayDifference, formatDateHour, formatPlannedHour } from '@/foundation/format/dates';
import { inShop, zoneOfShop } from '@/foundation/format/shopDays';
import { calendar } from '@/foundation/texts/calendar';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { User } from '@/models/accounts/User';
import type { Service } from '@/models/orders/Service';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isClosedAt, type OpenHours } from '../dayRows';
import type { Move } from '../movesFor';
import type { Account } from './CalendarData';

// What people are asked before a calendar changes: with all that follows from it, in one look.

const texts = textsOf(calendar);

const nameOf = (service: Service) => service.getCustomerName() || service.getDisplayName();
const inOne = (...sentences: (string | false)[]) => sentences.filter(Boolean).join(' ');

/** The first is what somebody wants; the others make room for it. `able` are those who offer what is booked. */
export function questionToMove([first, ...pushed]: readonly Move[], hours: OpenHours, able: readonly User[] | null) {
  const { service, date, professionalUserId } = first;
  const isOther = professionalUserId !== service.professionalUserId;
  const team = ApplicationManager.getInstance().getProfessionalUsers();
  const professional = team.find(({ id }) => id === professionalUserId)?.getFullName() ?? '';
  const isUnable = able !== null && !able.some(({ id }) => id === professionalUserId);
  const names = pushed.map(move => `${nameOf(move.service)} (${formatDateHour(inShop(move.date))})`).join(', ');
  return {
    title: inOne(
      fillText(isOther ? texts.calendar_move_question_with : texts.calendar_move_question, {
        name: nameOf(service),
        time: dayDifference(inShop(date), inShop(service.reservationDate))
          ? formatPlannedHour(date, zoneOfShop())
          : formatDateHour(inShop(date)),
        professional,
      }),
      isUnable && fillText(texts.calendar_move_unable, { professional }),
      pushed.length > 0 && fillText(texts.calendar_move_others, { names }),
      [first, ...pushed].some(move => isClosedAt(hours, move.date)) && texts.calendar_move_closed,
    ),
    buttonPositiveTitle: pushed.length
      ? fillText(texts.calendar_move_all, { count: pushed.length + 1 })
      : texts.calendar_move,
  };
}

/** The appointments of that day are for people to move: only they can ask the customers. */
export function questionToClose(account: Account, ofDay: readonly Service[], canDrag: boolean) {
  const isOf = ({ professionalUserId }: Service) => !(account instanceof User) || professionalUserId === account.id;
  const left = ofDay.filter(service => service.isEditable() && isOf(service)).length;
  const name = account instanceof User ? account.getFullName() : (account.name ?? '');
  return {
    title: inOne(
      fillText(texts.calendar_close_question, { name }),
      left > 0 && fillText(texts.calendar_close_left, { count: left }),
      left > 0 && canDrag && texts.calendar_close_drag,
    ),
    buttonPositiveTitle: texts.calendar_close,
  };
}
