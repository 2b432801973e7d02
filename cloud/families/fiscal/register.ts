import type { OwnerPath, Records } from '../../rest/records';
import { certificateOf } from './certificate';
import { type FiscalDocument, taxAccountOf } from './document';
import { numberOnPaper, registerInDominicana } from './dominican';
import { registerInSpain } from './spain';

/** What a document names of its records; write it to the document. */
export interface Registered {
  verifactuRecordId?: number;
  taxReceiptSequence?: string | null;
}

/**
 * Writes down for the tax office whatever it does not know yet of a sale or an invoice: number, place in the chain and the
 * hash before it are taken here, in the transaction that has changed the document. Call it after every change; where
 * nothing is new, nothing happens. Sending follows by itself.
 */
export function registerDocument(records: Records, owner: OwnerPath, document: FiscalDocument): Registered {
  const account = taxAccountOf(records, owner);
  const isElectronic = account?.country === 'es' || certificateOf(records, owner)?.ecf;
  if (!isElectronic) return numberOnPaper(records, owner, document);
  if (!account) return {};
  const register = { records, owner, account };
  if (account.country === 'es' && account.activationStatus !== 'active') return {};
  return account.country === 'es' ? registerInSpain(register, document) : registerInDominicana(register, document);
}
