/*
 * Turns a supplier into a list row with initials or a truck icon, and a line of whichever contact
 * facts aren't blank.
 */
import { getInitialsFromName } from '@/foundation/format/names';
import type { Supplier } from '@/models/documents/Supplier';
import PersonRow, { type PersonRowProps } from '@/ui/lists/PersonRow';

/** How to tell it from a namesake, and how to reach it. */
export const describeSupplier = ({ taxId, phone, email }: Supplier) =>
  [taxId, phone, email].filter(part => part?.trim()).join(' · ');

export const portraitOfSupplier = (name: string | null) =>
  name ? { initials: getInitialsFromName(name) } : { placeholderIcon: 'truck-outline' };

/**
 * What the caller passes in more is spread last, so it wins over the fields set here.
 */
export const supplierRow = (supplier: Supplier, more: Partial<PersonRowProps>) =>
  new PersonRow({
    id: supplier.id,
    name: supplier.name ?? '',
    text: describeSupplier(supplier),
    ...portraitOfSupplier(supplier.name),
    ...more,
  });
