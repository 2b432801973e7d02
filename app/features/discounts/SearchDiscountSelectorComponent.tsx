import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { discounts } from '@/foundation/texts/discounts';
import { textsOf } from '@/foundation/texts/Localization';
import type { Currency } from '@/models/places/Currency';
import { type Discount, DiscountType } from '@/models/prices/Discount';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import QuickDiscountComponent from './QuickDiscountComponent';

const texts = textsOf(discounts);

interface SearchDiscountProps {
  currency: Currency | null;
  /** One can also be typed that exists nowhere else. */
  quickDiscount?: boolean;
  navigation?: { addListener(event: 'focus', run: () => void): () => void };
}

/** The discounts that the business gives by hand. */
class SearchDiscountSelectorComponent extends PickerSheet<Discount, SearchDiscountProps> {
  about() {
    return {
      name: 'SearchDiscountSelectorComponent',
      title: texts.word_discount,
      empty: texts.discounts_none,
      icon: 'sale-outline',
      event: EventType.DISCOUNT_CHANGED,
      testID: 'search-discount',
    };
  }

  async fetch({ userId, businessId }: Owner) {
    const discounts = await ConnectionManager.getInstance(DiscountsApi).retrieveDiscounts(userId, businessId);
    return discounts.filter(({ type }) => type !== DiscountType.ASSIGN);
  }

  words({ name }: Discount) {
    return name ?? '';
  }

  row(discount: Discount, { onPress }: { onPress: () => void }) {
    return new ChoiceRowComponent({
      title: describeDiscount(discount, this.props.currency),
      icon: 'sale-outline',
      onPress,
      testID: 'search-discount-row',
    });
  }

  protected override head() {
    if (!this.props.quickDiscount) return null;
    return <QuickDiscountComponent currency={this.props.currency} onDiscount={discount => this.answer([discount])} />;
  }
}

export default withAppearance(SearchDiscountSelectorComponent);
