import { ConnectionManager } from '@/api/ConnectionManager';
import { TransactionsApi } from '@/api/transactions';
import { formatDateDayHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { hasReference, type ServerError } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import { User } from '@/models/accounts/User';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';

const texts = textsOf(transactionActs);

/** No terminal works on one card for so long: what began before was interrupted. */
const LONGEST_MS = 5 * 60_000;

export const isUnderWay = (failure: unknown): failure is ServerError => hasReference(failure, 'refund/under_way');

const isInterrupted = ({ details }: ServerError) => Date.now() - Date.parse(details?.createdAt) > LONGEST_MS;

/** Who gives the same money back at another till, and since when. */
export function describeUnderWay(failure: ServerError): string {
  const { user, createdAt } = failure.details ?? {};
  const name = user ? new User().deserialize(user).getDisplayName() : '';
  const text = isInterrupted(failure) ? texts.transaction_under_way_long : texts.transaction_under_way;
  return fillText(text, { name, time: formatDateDayHour(inShop(createdAt)) });
}

/**
 * The question for whoever wants to give back money that another till has begun with. A till that broke down meanwhile
 * must not keep it for ever: somebody looks at its terminal, and `again` begins anew.
 */
export function underWayDialog(failure: ServerError, again: () => unknown, close?: () => unknown): DialogOptions {
  const title = describeUnderWay(failure);
  if (!isInterrupted(failure)) return { title, buttonPositiveOnPress: close };
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  return {
    title,
    buttonPositiveTitle: texts.transaction_missing_no,
    buttonPositiveOnPress: async () => {
      await ConnectionManager.getInstance(TransactionsApi).releaseRefund(
        userId,
        businessId,
        failure.details?.reference,
      );
      await again();
    },
    buttonNegativeTitle: texts.transaction_missing_yes,
    buttonNegativeOnPress: close,
  };
}
