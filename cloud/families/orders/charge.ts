/*
 * Reads a terminal's report of a finished charge into the fields of a payment, once the terminal
 * is known to belong to the account.
 */
import { toAmount } from '@/models/amounts';
import { type Call, missing } from '../../rest/call';
import type { OwnerPath, Row } from '../../rest/records';
import type { PaymentReport } from './pay';
import { chargeIdentity, readTerminalAnswer } from './terminalAnswer';

/**
 * An id that is 0 or no number names no terminal and gives null; any other id has to be a terminal
 * of this account, or the call is refused.
 */
export function terminalOf(call: Call, owner: OwnerPath, id: unknown): Row | null {
  if (!Number(id)) return null;
  const terminal = call.records.getOwn(owner, 'terminals', id);
  if (!terminal) throw missing();
  return terminal;
}

/** What a terminal has charged, under an identity that makes every later report of it a repeat. */
export function readCharge(call: Call, owner: OwnerPath, terminalId: unknown, fields: Record<string, any>) {
  const terminal = terminalOf(call, owner, terminalId);
  // Only a payload with an identity gets a onceKey. Where no terminal is named, 0 stands in its
  // place in the key.
  const identity = chargeIdentity(fields.payload);
  const amount = Math.max(0, toAmount(fields.amount));
  const account = fields.ebtAccountType ? String(fields.ebtAccountType).toLowerCase() : null;
  return {
    terminal,
    amount,
    surcharge: Math.max(0, toAmount(fields.surcharge)),
    isTaken: true,
    tenders: [
      {
        type: account ? 'ebt' : 'present',
        amount,
        ebtAccountType: account,
        processorTerminalTransaction: readTerminalAnswer(fields.payload, terminal, 'sale', amount),
      },
    ],
    ...(identity ? { onceKey: `charge/${owner}/${terminal?.id ?? 0}/${identity}` } : {}),
    // Food benefits always pay the price for cash.
    ...(account === 'snap' ? { cashDiscount: true } : {}),
  } satisfies Partial<PaymentReport>;
}
