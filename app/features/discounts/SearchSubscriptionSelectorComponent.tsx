/*
 * Lets somebody pick one of the subscriptions of a business. The sheet itself comes from
 * `PickerSheet`; the class supplies what is particular to these records: texts and event name, the
 * request, and the words and row of each one. The request takes both the user and the business
 * from the owner that is handed to `fetch`.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import { formatAmount } from '@/foundation/format/money';
import type { Owner } from '@/foundation/session';
import { coupons } from '@/foundation/texts/coupons';
import { textsOf } from '@/foundation/texts/Localization';
import type { Subscription } from '@/models/subscriptions/Subscription';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(coupons);

/** The memberships that the business sells. */
class SearchSubscriptionSelectorComponent extends PickerSheet<Subscription> {
  about() {
    return {
      name: 'SearchSubscriptionSelectorComponent',
      title: texts.coupons_plan,
      empty: texts.coupons_plans_none,
      icon: 'star-outline',
      event: 'SUBSCRIPTION_CHANGED',
      testID: 'search-subscription',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(SubscriptionsApi).retrieveSubscriptions(userId, businessId);
  }

  /**
   * A record without a name gives an empty text, so the result is a string in either case.
   */
  words({ name }: Subscription) {
    return name ?? '';
  }

  /**
   * `choice` brings the selected state and the press handler, so the row keeps none of its own.
   * The price is shown in the subscription's own currency, not that of the session.
   */
  row({ name, price, currency }: Subscription, choice: { selected: boolean; onPress: () => void }) {
    return new ChoiceRowComponent({
      title: `${name ?? ''}  ${formatAmount(currency, price)}`,
      icon: 'star-outline',
      ...choice,
      testID: 'search-subscription-row',
    });
  }
}

export default withAppearance(SearchSubscriptionSelectorComponent);
