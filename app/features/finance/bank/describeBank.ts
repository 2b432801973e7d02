/*
 * Puts bank lines, links, badges and failures into the words, signs and colours that the bank
 * screens show. The functions keep no state and change nothing they are given.
 */
import { formatAmount } from '@/foundation/format/money';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import type { ServerError } from '@/foundation/logs/ServerError';
import type { Palette } from '@/foundation/palette';
import { dizizov } from '@/foundation/texts/dizizov';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { DizizovBankTransaction, DizizovTransactionLink, ReconciliationBadge } from '@/models/finance/bankRecords';

const texts = textsOf(dizizov);

/**
 * Known references of the server and the keys of their texts. The literal types let the compiler
 * check each key against the texts.
 */
const REASONS = {
  'dizizov/invalid_credentials': 'dizizov_invalid_credentials',
  'dizizov/sms_confirmation_required': 'dizizov_sms_confirmation_required',
  'dizizov/upstream_error': 'dizizov_upstream_error',
  'general/server_error': 'dizizov_upstream_error',
  'dizizov/wow_link_invalid': 'dizizov_wow_link_invalid',
  'dizizov/wow_link_expired': 'dizizov_wow_link_expired',
  'dizizov/wow_link_revoked': 'dizizov_wow_link_revoked',
} as const;
/**
 * Tested against the message and the failure's own string form together, so either may carry the
 * sign.
 */
const NO_NETWORK = /Network Error|ERR_NETWORK|ECONNREFUSED|ECONNABORTED/;

/** Why the bank could not be asked, in the words of whoever stands before it. */
export function presentDizizovApiError(failure: unknown): string {
  // A null or undefined failure is read as an empty object, so that taking it apart does not
  // throw.
  const { message = '', reference = '' } = (failure ?? {}) as Partial<ServerError>;
  // The network goes first, then a known reference, and the server's own words come last.
  if (hasNoAnswer(failure) || NO_NETWORK.test(`${message} ${failure}`)) return texts.dizizov_api_network_error;
  if (reference in REASONS) return texts[REASONS[reference as keyof typeof REASONS]];
  // "ServerError: Card blocked." becomes "Card blocked".
  const said = message
    .replace(/^ServerError:\s*/i, '')
    .replace(/\.+$/, '')
    .trim();
  if (reference === 'dizizov/request_rejected') return said || texts.dizizov_request_rejected;
  return !said || /internal server error/i.test(said) ? texts.dizizov_upstream_error : said;
}

/**
 * Only null gives the dash; an amount of 0 is formatted like any other.
 */
export const formatDizizovMoney = (amount: number | null, currency: string) =>
  amount === null ? '—' : formatAmount(currency, amount);

/** With the sign of its direction. */
export const signedMoney = ({ amount, currency, direction }: DizizovBankTransaction) =>
  `${direction === 'credit' ? '+' : '−'}${formatDizizovMoney(amount, currency)}`;

export const nameOfLine = ({ merchantName, description }: DizizovBankTransaction) =>
  merchantName ?? description ?? texts.dizizov_transaction;

export const describeBadge = (badge: ReconciliationBadge, colors: Palette) =>
  ({
    matched: { text: texts.dizizov_reconciliation_matched, color: colors.positive },
    possible: { text: texts.dizizov_reconciliation_possible, color: colors.gold },
    ignored: { text: texts.dizizov_transaction_ignored_badge, color: colors.iconMuted },
    review: { text: texts.dizizov_activity_requires_review, color: colors.launcherOrange },
  })[badge];

/** What a line has to do with a record of the business. */
export function describeLink({ entityType, entityId, entityName }: DizizovTransactionLink): string {
  const text = entityType === 'batch' ? texts.dizizov_reconciliation_batch : texts.dizizov_reconciliation_expense;
  // The text marks its gap as :id, while fillText is given %id% to fill. A name goes in if there
  // is one, otherwise the number.
  return fillText(text.replace(':id', '%id%'), { id: entityName ?? entityId });
}
