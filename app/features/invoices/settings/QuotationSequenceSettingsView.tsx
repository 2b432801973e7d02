/*
 * Supplies the shared sequence settings page with what is particular to quotations: its title and
 * test id, and the two requests that read and save the numbering. Invoice numbering is read and
 * saved through another client, so a change made here is sent for quotations alone.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { QuotationsApi } from '@/api/quotations';
import { SequenceSettings } from '@/features/documents/SequenceSettings';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { sequence } from '@/foundation/texts/sequence';
import type { QuotationSequence } from '@/models/orders/OrderSequence';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(sequence);
/**
 * Looked up at each call, so loading the module does not yet ask for a client.
 */
const api = () => ConnectionManager.getInstance(QuotationsApi);

/** How quotations are numbered. */
class QuotationSequenceSettingsView extends SequenceSettings {
  about() {
    return {
      name: 'QuotationSequenceSettingsView',
      title: texts.sequence_quotations,
      testID: 'quotation-sequence-settings',
    };
  }
  read({ userId, businessId }: Owner) {
    return api().retrieveQuotationSequenceConfig(userId, businessId);
  }
  write({ userId, businessId }: Owner, changes: Partial<QuotationSequence>) {
    // `changes` is partial, so a caller may pass just the fields that differ.
    return api().updateQuotationSequenceConfig(userId, businessId, changes);
  }
}

export default withAppearance(QuotationSequenceSettingsView);
