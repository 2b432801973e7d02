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
  if (account?.country === 'es')
    return account.activationStatus === 'active' ? registerInSpain({ records, owner, account }, document) : {};
  if (!certificateOf(records, owner)?.ecf) return numberOnPaper(records, owner, document);
  return account ? registerInDominicana({ records, owner, account }, document) : {};
}
