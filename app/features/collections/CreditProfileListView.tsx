/*
 * Lists the credit profiles of a business, each as a row with its limit as the amount and its
 * terms as a line of text. A pressed row leads to the detail screen for that profile.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomerListsApi } from '@/api/customerLists';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { credit } from '@/foundation/texts/credit';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { CreditBillingPeriod, type CreditProfile } from '@/models/customers/CreditProfile';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountRow from '@/ui/lists/AmountRow';

const texts = textsOf(credit);

/** When those customers pay, and when they get their invoices. */
function describeProfile({ active, invoiceDueDays, billingPeriod, generateInvoicesOnDemand }: CreditProfile) {
  // Anything other than YEARLY reads as monthly, a missing period included.
  const period =
    billingPeriod === CreditBillingPeriod.YEARLY ? texts.credit_profiles_yearly : texts.credit_profiles_monthly;
  // An inactive yearly profile with 30 days gives three parts: the inactive text, the days text
  // with 30 and the yearly text. On-demand invoicing drops the period, which has no meaning then.
  // Only an explicit false counts as inactive, so an unset flag adds no mark.
  return [
    ...(active === false ? [texts.credit_profiles_inactive] : []),
    fillText(texts.credit_profiles_days, { count: invoiceDueDays ?? 0 }),
    ...(generateInvoicesOnDemand ? [] : [period]),
  ].join(' · ');
}

/** The terms under which customers buy now and pay by invoice. */
class CreditProfileListView extends RecordList<CreditProfile> {
  about() {
    return {
      name: 'CreditProfileListView',
      title: texts.credit_profiles_title,
      testID: 'credit-profiles',
      empty: texts.credit_profiles_empty_title,
      emptyText: texts.credit_profiles_empty_text,
      icon: 'credit-card-outline',
      add: texts.credit_profiles_add,
      event: 'CREDIT_PROFILE_CHANGED',
      key: 'creditProfile',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(CustomerListsApi).retrieveCreditProfiles(userId, businessId);
  }

  row(profile: CreditProfile) {
    // A limit of 0 or null shows the no-limit text instead of an amount. Otherwise the profile's
    // own currency goes before the session's.
    const { id, name, limitAmount, currency, active } = profile;
    return new AmountRow({
      id,
      icon: active === false ? 'credit-card-off-outline' : 'credit-card-outline',
      name: name ?? '',
      text: describeProfile(profile),
      amount: limitAmount
        ? formatAmount(currency ?? session().getCurrency(), limitAmount)
        : texts.credit_profiles_no_limit,
      onPress: () => this.open(profile),
      testID: 'credit-profiles-row',
    });
  }

  /**
   * Null asks for a new profile: the empty params leave the detail view without an id, which makes
   * it start from a blank draft.
   */
  open(profile: CreditProfile | null) {
    navigate(this.props.navigation, Screens.CREDIT_PROFILE_DETAIL, profile ? { creditProfileId: profile.id! } : {});
  }
}

export default withAppearance(CreditProfileListView);
