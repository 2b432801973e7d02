/*
 * Supplies the shared sequence settings page with what is particular to invoices: its title and
 * test id, and the two requests that read and save the numbering. `SequenceSettings` is the base
 * for the page itself; both requests take the ids of the owner passed in and go through the same
 * API client.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { InvoicesApi } from '@/api/invoices';
import { SequenceSettings } from '@/features/documents/SequenceSettings';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { sequence } from '@/foundation/texts/sequence';
import type { InvoiceSequence } from '@/models/orders/OrderSequence';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(sequence);
/**
 * Looked up at each call, so loading the module does not yet ask for a client.
 */
const api = () => ConnectionManager.getInstance(InvoicesApi);

/** How invoices are numbered. */
class InvoiceSequenceSettingsView extends SequenceSettings {
  about() {
    return {
      name: 'InvoiceSequenceSettingsView',
      title: texts.sequence_invoices,
      testID: 'invoice-sequence-settings',
    };
  }
  read({ userId, businessId }: Owner) {
    return api().retrieveInvoiceSequenceConfig(userId, businessId);
  }
  write({ userId, businessId }: Owner, changes: Partial<InvoiceSequence>) {
    // `changes` is partial, so a caller may pass just the fields that differ.
    return api().updateInvoiceSequenceConfig(userId, businessId, changes);
  }
}

export default withAppearance(InvoiceSequenceSettingsView);
