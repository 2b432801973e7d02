/*
 * Turns whatever made a checkout fail into something that can be stored, judged and shown. A
 * ServerError is cut down to three plain fields for storing, and the message function takes either
 * a live error or such a stored record and picks the text by its reference. A separate check tells
 * refusals that stand from those that depend on who is signed in.
 */
import { isRefused } from '@/foundation/attempts';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { formatInventoryNegativeStockDialogTitle } from '@/foundation/logs/rejectionTitles';
import { ServerError } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { lite } from '@/foundation/texts/lites/lite';

const texts = textsOf(lite);

/** Why the server refused a checkout, as it can be stored. */
export interface LiteCheckoutFailure {
  reference: string;
  message: string;
  details?: Record<string, unknown> | null;
}

/**
 * Matched against the whole message of a plain Error, so whoever throws it must add nothing to it.
 */
export const NO_TERMINAL = 'lite-checkout-terminal-unavailable';
export const NO_SESSION = 'lite-checkout-session-unavailable';

/** That was meant for whoever is signed in; the next person may be let in. */
const PERSONAL = [401, 403];

/** Sending it again would change nothing: somebody has to look at it. */
export const isPermanentRejection = (failure: unknown): failure is ServerError =>
  isRefused(failure) && !PERSONAL.includes(Number((failure as ServerError).status));

export const toFailure = ({ reference, message, details }: ServerError): LiteCheckoutFailure => ({
  reference,
  message,
  details,
});

/**
 * The texts sit behind functions so that they are read when a message is needed, not when the
 * module loads.
 */
const own: Record<string, () => string> = {
  [ErrorReferences.PAYMENT_COLLECTOR_NOT_FOUND]: () => texts.lite_checkout_error_collector,
  'order/lite_total_mismatch': () => texts.lite_checkout_error_total,
  [ErrorReferences.ORDER_CANCELED]: () => texts.lite_checkout_error_changed,
  [ErrorReferences.ORDER_CHANGED_MEANWHILE]: () => texts.lite_checkout_error_changed,
  [ErrorReferences.ORDER_HAS_SUCCESSFUL_TRANSACTIONS]: () => texts.lite_checkout_error_changed,
  [ErrorReferences.ORDER_NOT_EDITABLE]: () => texts.lite_checkout_error_changed,
  'order/payment_split': () => texts.lite_checkout_error_changed,
  'payment/amount_exceeds_due': () => texts.lite_checkout_error_changed,
};

/** What to tell people of a checkout that failed. */
export function liteCheckoutErrorMessage(failure: unknown): string {
  // A ServerError is an Error too and has to be kept out here, or its reference would never be
  // looked at.
  if (failure instanceof Error && !(failure instanceof ServerError))
    return failure.message === NO_TERMINAL ? texts.lite_checkout_terminal_unavailable : connectionErrorTitle(failure);
  // Null or undefined counts as an empty record, so taking the fields out cannot throw.
  const { reference = '', message, details } = (failure ?? {}) as Partial<LiteCheckoutFailure>;
  // A stored record has lost its class, so the error is rebuilt for the title functions below.
  const refusal = new ServerError(reference, reference, message ?? '', details);
  if (reference === ErrorReferences.INVENTORY_NEGATIVE_STOCK_NOT_ALLOWED)
    return formatInventoryNegativeStockDialogTitle(refusal);
  if (reference.startsWith('verifactu/')) return texts.lite_checkout_error_verifactu;
  return own[reference]?.() ?? connectionErrorTitle(refusal);
}
