/*
 * Edits one set of credit terms in a form. The creditProfileId of the route decides whether a
 * stored profile is fetched or a blank draft is used. The inherited bind helpers tie each control
 * to that draft, and save receives it, fills in a currency where needed and chooses between
 * creating and updating.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { type Owner, session } from '@/foundation/session';
import { credit } from '@/foundation/texts/credit';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { CREDIT_PROFILE_DUE_DAY_PRESETS, CreditBillingPeriod, CreditProfile } from '@/models/customers/CreditProfile';
import type { Currency } from '@/models/places/Currency';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import StatusScrollableComponent from '@/ui/lists/StatusScrollableComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(credit);
const client = () => ConnectionManager.getInstance(CustomerListsApi);

const styles = () => ({
  days: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 24, paddingVertical: 12 },
});

/** Terms under which customers buy now and pay by invoice, new or saved. */
class CreditProfileDetailView extends RecordForm<CreditProfile, ScreenProps<{ creditProfileId?: number }>> {
  /**
   * The event and key are the same strings that CreditProfileListView declares, so a rename has to
   * be made in both views.
   */
  about() {
    return {
      name: 'CreditProfileDetailView',
      title: this.isNew ? texts.credit_profiles_add : texts.credit_profiles_edit,
      testID: 'credit-profile-detail',
      event: 'CREDIT_PROFILE_CHANGED',
      key: 'creditProfile',
    } as const;
  }

  /**
   * Null means a profile that has not been saved yet; missing params and a missing id both end up
   * here as null.
   */
  private get profileId() {
    return this.props.route.params?.creditProfileId ?? null;
  }

  /**
   * The draft carries the route's id from the start, because save addresses an update by the id of
   * the record.
   */
  begin() {
    return new CreditProfile().copyWith({ id: this.profileId });
  }

  /**
   * Without an id there is nothing to retrieve, so a new profile skips the request.
   */
  protected override mustFetch() {
    return this.profileId !== null;
  }

  protected override fetch({ userId, businessId }: Owner) {
    return client().retrieveCreditProfile(userId, businessId, this.profileId);
  }

  save({ userId, businessId }: Owner, draft: CreditProfile) {
    // A currency already on the profile wins, and the session's fills in only where there is none.
    // Editing an older profile therefore does not move its limit to another currency.
    const currency = draft.currency ?? (session().getCurrency() as Currency | null);
    const record = draft.copyWith({ currency });
    return this.isNew
      ? client().createCreditProfile(userId, businessId, record)
      : client().updateCreditProfile(userId, businessId, record.id, record);
  }

  /**
   * Offers the preset day counts as one single choice, with the preset equal to the bound value
   * marked as selected. A stored count outside the presets leaves all of them unselected and is
   * replaced only when one is pressed.
   */
  private renderDays() {
    const { value, onChange, testID } = this.bindChoice('invoiceDueDays');
    return (
      <View style={this.styles.days} role="radiogroup" aria-label={texts.credit_profiles_due}>
        {CREDIT_PROFILE_DUE_DAY_PRESETS.map(count => (
          <StatusScrollableComponent
            key={count}
            text={fillText(texts.credit_profiles_days, { count })}
            selected={value === count}
            onPress={() => onChange(count)}
            testID={`${testID}-${count}`}
          />
        ))}
      </View>
    );
  }

  /** Orders wait for somebody to invoice them, or for the end of a period. */
  private renderPeriod() {
    const { MONTHLY, YEARLY } = CreditBillingPeriod;
    return (
      <Section title={texts.credit_profiles_period} fields>
        <SwitchTabComponent
          {...this.bindChoice('billingPeriod')}
          leftOption={{ label: texts.credit_profiles_monthly, icon: 'calendar-month', value: MONTHLY }}
          rightOption={{ label: texts.credit_profiles_yearly, icon: 'calendar-blank-outline', value: YEARLY }}
          flush
        />
        <DateField {...this.bindDay('periodEnd')} placeholder={texts.credit_profiles_period_end} />
      </Section>
    );
  }

  fields() {
    // Read from the draft rather than from the saved profile, so the switch shows or hides the
    // period section while the form is still being edited. Hiding it only removes the controls:
    // billingPeriod and periodEnd are not cleared here.
    const { generateInvoicesOnDemand } = this.state.draft;
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('name')} placeholder={texts.credit_profiles_name} required />
          <AmountField {...this.bindValue('limitAmount')} placeholder={texts.credit_profiles_limit} />
        </Section>
        <Section title={texts.credit_profiles_due}>{this.renderDays()}</Section>
        <Section title={texts.credit_profiles_invoices}>
          <SwitchRowComponent
            {...this.bindSwitch('generateInvoicesOnDemand')}
            title={texts.credit_profiles_on_demand}
            subtitle={texts.credit_profiles_on_demand_text}
          />
        </Section>
        {!generateInvoicesOnDemand && this.renderPeriod()}
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('active')}
            title={texts.credit_profiles_active}
            subtitle={texts.credit_profiles_active_text}
          />
        </Section>
      </>
    );
  }
}

export default withAppearance(CreditProfileDetailView, styles);
