/*
 * Answers sales from a card reader without any real processor. The caller's session, membership,
 * terminal and merchant are checked first; then the cryptogram itself says how the sale shall end.
 * Its hash serves as order id in the terminal ledger, so a repeated request finds the earlier
 * entry and adds no second charge.
 */
import { createHash, randomInt } from 'node:crypto';
import { toAmount } from '@/models/amounts';
import { type Exchange, Refusal } from '../http';
import { missing } from '../rest/call';
import type { Records } from '../rest/records';
import type { CloudPart } from '../server';
import type { Store } from '../store';
import { TerminalLedger } from './terminalLedger';

/** Under which the simulator's ledger keeps what was charged. */
const SERIAL = 'SIM-MAGTEK-1';
/** How the simulated reader's cryptograms begin, and those of no real card. */
const PRACTICE = '5349';
const ADDRESS = '/v1/payments/magensa/direct-sale';

const notConnected = () => new Refusal(501, 'processor/not_connected', 'No service for card readers is connected here');
const lost = () => new Refusal(503, 'server/lost', 'The answer was lost');
/**
 * The upper bound is exclusive: six digits run from 100000 to 999999, never with a leading zero.
 */
const digits = (count: number) => String(randomInt(10 ** (count - 1), 10 ** count));

interface Sessions {
  authenticate(token?: string): { memberships: Record<string, any>[] };
}

/**
 * Stands for the service that charges what a card reader has read. It serves merchants that are marked for practice, takes
 * practice cards only, and charges each cryptogram once.
 */
export function readerSalesPart(store: Store, records: Records, sessions: Sessions): CloudPart {
  const ledger = new TerminalLedger(store);
  const find = (id: string) => ledger.list(SERIAL).find(({ orderId }) => orderId === id);

  return {
    prefix: '/v1/payments/',
    async answer({ path, headers, json }: Exchange) {
      const { memberships } = sessions.authenticate(headers.authorization?.replace(/^Bearer /, ''));
      const { arqc, amount, sourceBusinessId, terminalId } = json();
      if (path !== ADDRESS || !String(arqc).startsWith(PRACTICE)) throw notConnected();
      const isMember = memberships.some(
        ({ businessId, status }) => businessId === sourceBusinessId && status === 'active',
      );
      // Somebody who is no active member gets the same answer as for a terminal that does not
      // exist.
      const terminal = isMember ? records.getOwn(`businesses/${sourceBusinessId}`, 'terminals', terminalId) : null;
      if (!terminal) throw missing();
      if (records.get('merchants', terminal.merchantId)?.isPractice !== true) throw notConnected();

      // After the prefix comes hex text of one or two words: 534973696c656e742074727565 reads
      // 'silent true', so the answer is 'silent' and charges is 'true'.
      const [answer, charges] = Buffer.from(String(arqc).slice(PRACTICE.length), 'hex').toString().split(' ');
      const id = createHash('sha256').update(String(arqc)).digest('hex');
      const known = find(id);
      const isSilent = answer === 'silent' || answer === 'throws';
      // From the search to this insert nothing is awaited, so two equal requests cannot both find
      // the ledger empty. A silent sale is entered only if its second word is 'true'.
      if (!known && (!isSilent || charges === 'true')) {
        const isDeclined = answer === 'declined';
        ledger.add(SERIAL, {
          tranType: 'sale',
          orderId: id,
          currency: '',
          approvedAmount: isDeclined ? 0 : toAmount(amount),
          approvedTip: 0,
          approvedSurcharge: 0,
          transactionId: digits(12),
          approvalCode: digits(6),
          retrievalReferenceNum: digits(12),
          cardType: 'VISA',
          cardName: 'PRACTICE',
          maskedPan: '476173******0119',
          ...(isDeclined
            ? { respCode: '05', respMsg: 'Declined by the issuer' }
            : { respCode: '00', respMsg: 'Approved' }),
          isSettlemented: false,
          at: new Date().toISOString(),
        });
      }
      // 'nothing' loses the first answer after the sale was entered, and a repeat then receives
      // it. Silent ones lose every answer.
      if (isSilent || (answer === 'nothing' && !known)) throw lost();
      // An entry exists by now: it was known, or has just been added, since silent sales have left
      // above.
      const { respCode, respMsg, approvedAmount, orderId, ...entry } = find(id)!;
      const transactionOutput = {
        ...entry,
        resultCode: respCode,
        resultMessage: respMsg,
        authorizedAmount: approvedAmount,
      };
      return { body: { transactionOutput } };
    },
  };
}
