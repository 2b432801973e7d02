/*
 * Makes an invoice through the general document function and, when the request names an offer,
 * ties that offer to the new invoice.
 */
import { QuotationStatus } from '@/models/documents/values';
import { Refusal } from '../../http';
import { ownRecord } from '../../rest/call';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { createDocument } from '../documents/document';
import { invoice } from './invoice';

const create = createDocument(invoice);

/** What was offered may be billed at once: the offer is accepted with it. */
export const createInvoice: Answer = call => {
  const { records, body } = call;
  const offer = body.quotationId ? ownRecord(call, 'quotations', body.quotationId) : null;
  // Checked before anything is created, so a refused offer leaves no invoice behind. The offer is
  // updated last because it stores the new invoice's id.
  if (offer && offer.quotationStatus !== QuotationStatus.OPEN)
    throw new Refusal(409, 'quotation/not_open', 'This offer was accepted already, or called off');
  const made = create(call) as Row;
  if (offer) records.update(offer, { quotationStatus: QuotationStatus.CONVERTED, invoiceId: made.id });
  return made;
};
