/*
 * Edits the name of one custom tender type, and creates or deletes such types. The draft begins
 * from the route param or from a new model, and save picks one of four API calls by two questions:
 * business or user, new or existing. Once a change is announced, the ways to pay are looked up
 * again, so that the checkout follows the edit.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TendersApi } from '@/api/tenders';
import { findWays } from '@/features/checkout/charge/offeredWays';
import type { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { customPaymentTypes } from '@/foundation/texts/payments/customPaymentTypes';
import {
  TransactionTenderTypeCustom,
  type TransactionTenderTypeCustomSerialized,
} from '@/models/payments/TransactionTenderTypeCustom';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(customPaymentTypes);
const api = () => ConnectionManager.getInstance(TendersApi);

interface Params {
  /**
   * The param is expected to bring its own deserialize method, which begin calls; a plain copy of
   * its data without that method would not do.
   */
  tenderTypeSerialized?: TransactionTenderTypeCustomSerialized;
}

/** A way to pay that the business names itself. */
class CustomPaymentTypeDetailView extends RecordForm<TransactionTenderTypeCustom, ScreenProps<Params>> {
  about() {
    return {
      name: 'CustomPaymentTypeDetailView',
      title: texts.custom_payment_type_information,
      testID: 'custom-payment-type-detail',
      event: 'TRANSACTION_TENDER_TYPE_CUSTOM_CHANGED',
      key: 'tenderType',
    } as const;
  }

  begin() {
    // Falls back to a new model when the screen is opened without params or without a tender type
    // in them.
    return this.props.route.params?.tenderTypeSerialized?.deserialize() ?? new TransactionTenderTypeCustom();
  }

  save({ userId, businessId }: Owner, draft: TransactionTenderTypeCustom) {
    // The business comes first: with a businessId the record is stored for the business and the
    // userId is not sent. Only without one does it belong to the user.
    if (businessId)
      return this.isNew
        ? api().createTransactionTenderTypeCustomForBusiness(businessId, draft)
        : api().updateTransactionTenderTypeCustomForBusiness(businessId, draft);
    return this.isNew
      ? api().createTransactionTenderTypeCustomForUser(userId, draft)
      : api().updateTransactionTenderTypeCustomForUser(userId, draft);
  }

  protected override remove({ userId, businessId }: Owner, { id }: TransactionTenderTypeCustom) {
    // Deleting has one call for both kinds of owner, so both ids go along, unlike in save.
    return api().deleteTransactionTenderTypeCustom(userId, businessId, id);
  }

  /** The next payment must not begin with the old buttons. */
  protected override announce(record: TransactionTenderTypeCustom, action: EventAction) {
    // The base announcement goes first, so listeners are told before the lookup starts.
    super.announce(record, action);
    // Not awaited: announce returns while the lookup still runs. It runs for whatever action is
    // announced, since a new, a renamed and a deleted type all change what can be offered.
    void findWays();
  }

  fields() {
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('name')}
          placeholder={texts.custom_payment_type_name}
          maxLength={100}
          autoCapitalize="words"
          autoComplete="off"
          autoCorrect={false}
          required
        />
      </Section>
    );
  }
}

export default withAppearance(CustomPaymentTypeDetailView);
