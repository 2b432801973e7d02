/*
 * Offers the coupons of the owner in a picker sheet. They are shown just as the server returns
 * them, without a filter, each as a row with an icon and its name.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { Coupon } from '@/models/prices/Coupon';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(itemRecords);

/** The coupon that whoever buys an item gets. */
class SearchCouponSelectorComponent extends PickerSheet<Coupon> {
  about() {
    // `several` is not set here, whereas the pickers of taxes and of people do set it.
    return {
      name: 'SearchCouponSelectorComponent',
      title: texts.item_service_coupon,
      empty: texts.item_coupons_none,
      icon: 'ticket-percent-outline',
      event: 'COUPON_CHANGED',
      testID: 'search-coupon',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(DiscountsApi).retrieveCoupons(userId, businessId);
  }

  words({ name, code }: Coupon) {
    // Joins name and code, so that the text holds both: a coupon 'Summer' with the code 'S10'
    // gives 'Summer S10'.
    return `${name} ${code}`;
  }

  row({ name }: Coupon, choice: { selected: boolean; onPress: () => void }) {
    return new ChoiceRowComponent({
      title: name ?? '',
      icon: 'ticket-percent-outline',
      ...choice,
      testID: `search-coupon-${name}`,
    });
  }
}

export default withAppearance(SearchCouponSelectorComponent);
