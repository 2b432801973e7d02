/*
 * Wraps the missing-address check in a page section with one row that opens the address form;
 * while no address is missing the whole section is absent, so a page can include it without a
 * condition of its own.
 */
import { addressWords } from '@/foundation/texts/addressWords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Customer } from '@/models/customers/Customer';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import MissingAddress from './MissingAddress';

const texts = textsOf(addressWords);

/** Asks for the address among the other sections of a page. */
export const MissingAddressSection = ({ customer, testID }: { customer: Customer | null; testID: string }) => (
  <MissingAddress customer={customer}>
    {add => (
      <Section>
        <OptionRowComponent
          icon="map-marker-outline"
          title={texts.address_add}
          subtitle={texts.address_missing}
          onPress={add}
          testID={testID}
        />
      </Section>
    )}
  </MissingAddress>
);
