import { getInitialsFromName } from '@/foundation/format/names';
import { writePhone } from '@/foundation/format/phones';
import { texts } from '@/foundation/texts/Localization';
import { type Customer, CustomerType } from '@/models/customers/Customer';
import PersonRow, { type PersonRowProps } from '@/ui/lists/PersonRow';
import { isCustomerInformationLimited } from './limitedInformation';

/** A customer in a list, known by her place on the device: whoever was added without a network has no id yet. */
export interface ListedCustomer {
  id: string;
  customer: Customer;
}

export const listed = (customers: Customer[]): ListedCustomer[] =>
  customers.map(customer => ({ id: customer.localId ?? String(customer.id), customer }));

export const phoneOf = ({ phoneNumber }: Customer) => writePhone(phoneNumber);

/** How to tell her from a namesake, a company by its tax number. Who may not know her phone can still ask how it ends. */
export const describeCustomer = (customer: Customer) => {
  const contact = isCustomerInformationLimited()
    ? [customer.phoneNumber?.getDigits().replace(/^.*(?=.{3})/, '… ')]
    : [phoneOf(customer), customer.email];
  const taxId = customer.type === CustomerType.BUSINESS && customer.taxId;
  const plates = customer.licensePlates ?? [];
  // One of many cars would pass for the one that stands here.
  return [taxId, plates.length === 1 && plates[0], ...contact].filter(Boolean).join(' · ');
};

export const portraitOf = (customer: Customer) => ({
  picture: customer.getImage() ?? undefined,
  initials: customer.fullName === texts.word_general ? undefined : getInitialsFromName(customer.fullName),
});

export const customerRow = ({ id, customer }: ListedCustomer, more: Partial<PersonRowProps>) =>
  new PersonRow({
    id,
    name: customer.getFullName(),
    text: describeCustomer(customer),
    ...portraitOf(customer),
    ...more,
  });
