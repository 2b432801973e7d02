import { ConnectionManager } from '@/api/ConnectionManager';
import { TransactionsApi } from '@/api/transactions';
import { formatDateDayHour } from '@/foundation/format/dates';
import { ServerError } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { transactionActs } from '@/foundation/texts/transactionActs';
import { User } from '@/models/accounts/User';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';

const texts = textsOf(transactionActs);

/** No terminal works on one card for so long: what began before was interrupted. */
const LONGEST_MS = 5 * 60_000;

export const isUnderWay = (failure: unknown): failure is ServerError =>
  failure instanceof ServerError && failure.reference === 'refund/under_way';

/** Who gives the same money back at another till, and since when. */
export function describeUnderWay({ details }: ServerError): string {
  const { user, createdAt } = details ?? {};
  const name = user ? new User().deserialize(user).getDisplayName() : '';
  return fillText(texts.transaction_under_way, { name, time: formatDateDayHour(new Date(createdAt)) });
}

/**
 * The question for whoever wants to give back money that another till has begun with. A till that broke down meanwhile
 * must not keep it for ever: somebody looks at its terminal, and `again` begins anew.
 */
export function underWayDialog(failure: ServerError, again: () => unknown, close?: () => unknown): DialogOptions {
  const { reference, createdAt } = failure.details ?? {};
  const title = describeUnderWay(failure);
  if (Date.now() - Date.parse(createdAt) < LONGEST_MS) return { title, buttonPositiveOnPress: close };
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  return {
    title: `${title}\n\n${texts.transaction_under_way_long}`,
    buttonPositiveTitle: texts.transaction_missing_no,
    buttonPositiveOnPress: async () => {
      await ConnectionManager.getInstance(TransactionsApi).releaseRefund(userId, businessId, reference);
      await again();
    },
    buttonNegativeTitle: texts.transaction_missing_yes,
    buttonNegativeOnPress: close,
  };
}
