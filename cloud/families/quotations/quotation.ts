/*
 * Describes quotations to the shared document code: where they are kept, how totals map to their
 * fields, what is checked before a save and when a change is refused. Whether an offer has expired
 * is worked out at each reading from validUntil and the shop's own day, and the stored status
 * stays open. Days are compared as text, which needs the year first: valid until 2026-03-10 still
 * holds on that day and has expired on 2026-03-11.
 */
import { Quotation } from '@/models/documents/Quotation';
import { QuotationStatus } from '@/models/documents/values';
import { Refusal } from '../../http';
import { type Call, ownRecord } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { Row } from '../../rest/records';
import { deviceProfileId } from '../deviceProfile';
import type { DocumentKind } from '../documents/document';
import { links } from '../orders/view';

/** Its last day has passed; on that day it still holds. */
export const isExpired = ({ validUntil, quotationStatus }: Row, today: string) =>
  quotationStatus === QuotationStatus.OPEN && !!validUntil && validUntil < today;

/**
 * The shop's day and the link helper are fetched once, and the function returned then serves any
 * number of rows.
 */
export const quotationRow = ({ records, owner }: Call) => {
  const link = links(records);
  const today = clockOf(records, owner).dayOf();
  return (row: Row): Row => ({
    ...row,
    expired: isExpired(row, today),
    requestCustomer: link('customers', row.requestCustomerId, owner),
  });
};

/** What was accepted or called off stays as it was told. */
function requireOpen(_: Call, { quotationStatus }: Row) {
  // An expired offer still has the status open, so it passes here and can be given a new last day.
  if (quotationStatus !== QuotationStatus.DRAFT && quotationStatus !== QuotationStatus.OPEN)
    throw new Refusal(409, 'quotation/closed', 'This offer can no longer be changed');
}

export const quotation: DocumentKind = {
  collection: 'quotations',
  model: Quotation,
  numbers: 'quotation-sequence',
  status: 'quotationStatus',
  fields: 'requestCustomerId validUntil notes',
  // The totals call it discount, the quotation discountAmount.
  amounts: ({ subtotal, discount, tax, total }) => ({ subtotal, discountAmount: discount, tax, total }),
  prepare(call, fields, before) {
    const { requestCustomerId = before?.requestCustomerId } = fields;
    // The customer is looked up for a new offer or when another one is chosen; an edit that leaves
    // the customer alone skips the lookup.
    if (!before || requestCustomerId !== before.requestCustomerId) ownRecord(call, 'customers', requestCustomerId);
    // The device profile is set at creation and not touched by later edits.
    return before ? fields : { ...fields, deviceProfileId: deviceProfileId(call, call.owner) };
  },
  requireEditable: requireOpen,
  requireCancelable: requireOpen,
  view: quotationRow,
};
