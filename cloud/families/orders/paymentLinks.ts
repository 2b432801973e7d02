import type { Records, Row } from '../../rest/records';

/** Addresses at which customers pay an order or an invoice from where they are. */
export const LINKS = 'payment-links';

export const isOpenLink = ({ status, expiredAt }: Row) =>
  !['completed', 'canceled', 'expired'].includes(status) && expiredAt > new Date().toISOString();

/** Nobody is to pay something twice, or what was called off. Should it be owed again, it takes a new link. */
export function endLinks(
  records: Records,
  { id, paymentLinks }: Row,
  status: 'completed' | 'canceled',
  name: 'orderId' | 'invoiceId' = 'orderId',
) {
  if (!paymentLinks) return;
  const expiredAt = new Date().toISOString();
  for (const link of records.list(LINKS, null, { [name]: id }))
    if (isOpenLink(link)) records.update(link, { status, expiredAt });
}
