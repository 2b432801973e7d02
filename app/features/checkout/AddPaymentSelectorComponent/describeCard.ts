/*
 * Turns the steps and outcomes of a card payment into a title with optional detail, icon and
 * colour. One function covers a payment that is still running, the other one that has ended. Both
 * only map values to texts and looks, and leave showing the notice to the caller. For outcomes,
 * the look tells at first sight whether things went well, went wrong or are still open.
 */
import { formatAmount } from '@/foundation/format/money';
import { getThemeColors } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tender } from '@/foundation/texts/tender';
import { isDue } from '@/models/amounts';
import type { Currency } from '@/models/places/Currency';
import type { CardEnd, CardStep } from '../charge/cardSale';

const texts = textsOf(tender);

/**
 * Everything but the title can be absent, so whoever shows a notice has to cope without detail,
 * icon and colour.
 */
interface Notice {
  title: string;
  detail?: string;
  icon?: string;
  color?: string;
}

/** The terminal's steps, for people who do not know terminals. */
export function describeStep(step: CardStep): Notice {
  // Steps without an icon are those in which nobody has to do anything with the card; they carry
  // text alone, or text and detail.
  switch (step) {
    case 'starting':
      return { title: texts.tender_starting };
    case 'presenting':
      return {
        title: texts.tender_presenting,
        detail: texts.tender_presenting_detail,
        icon: 'contactless-payment',
        color: getThemeColors().primaryAccent,
      };
    case 'tapping':
      return {
        title: texts.tender_tapping,
        icon: 'cellphone-nfc',
        color: getThemeColors().primaryAccent,
      };
    case 'stopping':
      return { title: texts.tender_stopping, detail: texts.tender_stopping_detail };
    // Takes the icon of the presenting step but another colour, so it does not pass for the
    // ordinary request to present a card.
    case 'unstopped':
      return {
        title: texts.tender_unstopped,
        detail: texts.tender_unstopped_detail,
        icon: 'contactless-payment',
        color: getThemeColors().aux03,
      };
    case 'signing':
      return { title: texts.tender_signing };
    case 'saving':
      return { title: texts.tender_saving };
    // Any step not named above reads as checking, so a new step still gets a title but needs its
    // own case to say more.
    default:
      return { title: texts.tender_checking };
  }
}

/** How a card payment ended, and what that means for the money. */
export function describeEnd(end: CardEnd, currency: Currency | null): Notice {
  // Read on each call and not once when the module loads.
  const colors = getThemeColors();
  // The three looks are spread first in each result, so a case can replace the icon after it and
  // keep the colour.
  const good = { icon: 'check-circle-outline', color: colors.positive };
  const open = { icon: 'help-circle-outline', color: colors.aux03 };
  const bad = { icon: 'close-circle-outline', color: colors.crimson };
  const filled = (text: string, amount: number) => fillText(text, { amount: formatAmount(currency, amount) });
  switch (end.name) {
    case 'paid':
      // A payment can be approved for less than was asked. With 20 approved and 30 left, the title
      // names 20 and the detail 30, and the open look shows that the order is not settled yet.
      if (isDue(end.rest))
        return {
          ...open,
          icon: 'circle-half-full',
          title: filled(texts.tender_partial, end.approved),
          detail: filled(texts.tender_partial_detail, end.rest),
        };
      // Reached when nothing is left to pay; the detail names the approved amount.
      return { ...good, title: texts.tender_late, detail: filled(texts.tender_late_detail, end.approved) };
    case 'found':
      return { ...good, title: texts.tender_found, detail: texts.tender_found_detail };
    // A given reason is filled into a sentence; without one, the text says that nothing was
    // charged.
    case 'declined':
      return {
        ...bad,
        title: texts.tender_declined,
        detail: end.reason ? fillText(texts.tender_declined_detail, { reason: end.reason }) : texts.tender_not_charged,
      };
    case 'refused':
      return { ...bad, title: texts.tender_refused, detail: texts.tender_refused_detail };
    // Here the reason itself is the detail, with no sentence around it, and the general text steps
    // in when there is none.
    case 'failed':
      return { ...bad, title: texts.tender_failed, detail: end.reason ?? texts.tender_failed_detail };
    case 'unrecorded':
      return { ...bad, title: texts.tender_unrecorded, detail: texts.tender_unrecorded_detail };
    // Has the open look and not the bad one, because it is not settled whether money has moved.
    // Showing it as failed could lead to charging the customer twice.
    case 'unknown':
      return { ...open, title: texts.tender_unknown, detail: texts.tender_unknown_detail };
    case 'missing':
      return { ...open, title: texts.tender_missing, detail: texts.tender_missing_detail };
    // Same title as the case before; only the detail differs.
    case 'reader':
      return { ...open, title: texts.tender_missing, detail: texts.tender_reader_detail };
    case 'unsaved':
      return { ...open, icon: 'cloud-alert', title: texts.tender_unsaved, detail: texts.tender_unsaved_detail };
    case 'absent':
      return { ...open, icon: 'credit-card-off-outline', title: texts.tender_no_terminal };
    // Also takes in any outcome without a case of its own, and tells the user that nothing was
    // charged. A new outcome in which money may have moved therefore needs its own case.
    default:
      return {
        icon: 'cancel',
        color: colors.secondaryText,
        title: texts.tender_cancelled,
        detail: texts.tender_not_charged,
      };
  }
}
