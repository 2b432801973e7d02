/*
 * Charges cards through the phone's own tap-to-pay module, wrapped as a CardCharger. getReady
 * fetches a token for the terminal and keeps it in the closure; charge then sends it to the module
 * as JSON with the amount, currency and reference, so getReady has to succeed before charge. The
 * module's text reply comes back to PaymentManager as a parsed answer or null.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TerminalsApi } from '@/api/terminals';
import { PaymentManager } from '@/features/payments/PaymentManager';
import { isNotConnected } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { magtek } from '@/foundation/texts/payments/magtek';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import { cardReaderHardware } from '@/platform/cardReader';
import type { TerminalAnswer } from '@/platform/terminal/contract';
import { type CardCharger, ReaderProblem } from '../charge/cardCharger';

const texts = textsOf(magtek);

async function retrieveToken({ id }: ProcessorTerminal) {
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  try {
    return await ConnectionManager.getInstance(TerminalsApi).retrieveTerminalMastercardToken(userId, businessId, id);
  } catch (failure) {
    // Only a not-connected failure turns into a ReaderProblem with its own text; others are
    // rethrown unchanged.
    if (isNotConnected(failure)) throw new ReaderProblem(texts.magtek_not_connected);
    throw failure;
  }
}

/** An answer that cannot be read does not say that the card was spared. */
function readAnswer(text: string | null): TerminalAnswer | null {
  try {
    // Empty or null text gives null without parsing, the same result malformed JSON ends in.
    return text ? JSON.parse(text) : null;
  } catch {
    return null;
  }
}

/** This phone, to which customers hold their card. */
export const reader = (terminal: ProcessorTerminal): CardCharger => {
  const phone = cardReaderHardware.tapToPayModule();
  let token = '';
  return {
    isPhone: true,
    isHere: async () => phone !== null,
    getReady: async () => {
      // Each call replaces the token, and an empty one makes the reader report that it is not
      // ready.
      token = await retrieveToken(terminal);
      return !!token;
    },
    charge: (request, context) =>
      PaymentManager.getInstance().sale(request, { ...context, providerType: terminal.type }, async asked => {
        const { amount, currency, reference } = asked;
        return readAnswer(await phone!.sale(JSON.stringify({ token, amount, currency, reference })));
      }),
    isStoppedHere: () => false,
    stop: async () => {},
  };
};
