/*
 * Sends password recovery mails, hands account deletion on, and answers link lookups and the feed
 * version. Both password rules meet in sendRecovery, which counts the request, asks for a token
 * and puts the mail with its link into the outbox. The rule for staff takes the address from the
 * caller's account, the public one from the body.
 */
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { recovery } from '@/foundation/texts/recovery';
import { sendMessage } from '../identity/outbox';
import { recoveryAddress } from '../identity/recovery';
import { Guesses } from '../identity/tries';
import type { Call } from '../rest/call';
import type { Family } from '../rest/family';
import { feedVersion } from '../rest/feed';
import { inLanguageOf } from '../rest/language';
import { done } from '../rest/shown';
import { byAnybody, byStaff } from '../rest/who';
import { deleteAccount } from './assistance/deleteAccount';

const texts = textsOf(recovery);

/** Nobody learns whether an e-mail has an account, and nobody's mailbox is filled. */
function sendRecovery(call: Call, email: unknown) {
  const { records, identity, exchange } = call;
  requests.count(String(email).trim().toLowerCase(), exchange.address);
  const token = identity.startRecovery(email);
  // Ends as quietly as a sent mail does, so the public answer stays the same.
  if (!token) return;
  const link = recoveryAddress(exchange.home, token);
  const message = inLanguageOf(call, () => ({
    title: texts.recovery_mail,
    text: fillText(texts.recovery_mail_text, { link }),
  }));
  sendMessage(records, { to: String(email), ...message });
}
/**
 * Shared by both password rules, so their requests add up; the time is 3,600,000 ms, one hour.
 */
const requests = new Guesses({ each: 5, all: 20, whileMs: 60 * 60 * 1000 });

/** What keeps people and devices up to date. */
export const assistance: Family = {
  rules: {
    'POST USER_PASSWORD_RECOVERY': byAnybody(done, call => sendRecovery(call, call.body.email)),
    'POST USER_PASSWORD_RESET': byStaff(call => {
      const email = call.identity.emailOf(call.caller.user.firebaseId);
      if (email) sendRecovery(call, email);
    }),
    'POST USER_ACCOUNT_DELETE': byStaff(deleteAccount),
    // Files made here have one address for everybody.
    'POST RESOURCE_URL_RESOLVE': byStaff(({ body: { link } }) => ({ url: link, link })),
    'GET BUSINESS_COUNTERS': byStaff(({ records }) => ({ value: feedVersion(records) })),
  },
};
