import { sendMessage } from '../identity/outbox';
import { recoveryAddress } from '../identity/recovery';
import { Guesses } from '../identity/tries';
import type { Call } from '../rest/call';
import type { Family } from '../rest/family';
import { feedVersion } from '../rest/feed';
import { done } from '../rest/shown';
import { byAnybody, byStaff } from '../rest/who';
import { deleteAccount } from './assistance/deleteAccount';

/** Nobody learns whether an e-mail has an account, and nobody's mailbox is filled. */
function sendRecovery({ records, identity, exchange }: Call, email: unknown) {
  requests.count(String(email).trim().toLowerCase(), exchange.address);
  const token = identity.startRecovery(email);
  if (!token) return;
  const title = 'Choose a new password';
  const text = `Open this page within an hour:\n${recoveryAddress(exchange.home, token)}`;
  sendMessage(records, { to: String(email), title, text });
}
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
