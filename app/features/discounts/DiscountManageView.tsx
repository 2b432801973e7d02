/*
 * Lists the discounts of a business and leads on to their pages. fetch retrieves them for the
 * current owner, row turns each into a line with its name, conditions and terms, and open handles
 * both a press on a row and the making of a new discount.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { describeTerms } from '@/foundation/captions/describeDiscount';
import { type Owner, session } from '@/foundation/session';
import { discounts } from '@/foundation/texts/discounts';
import { textsOf } from '@/foundation/texts/Localization';
import { Discount } from '@/models/prices/Discount';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountRow from '@/ui/lists/AmountRow';
import { describeOffer } from './describeOffer';

const texts = textsOf(discounts);

/** What the business takes off its prices. */
class DiscountManageView extends RecordList<Discount> {
  about() {
    return {
      name: 'DiscountManagerView',
      title: texts.discounts_discounts,
      testID: 'discount-manager',
      empty: texts.discounts_empty_title,
      emptyText: texts.discounts_empty_text,
      icon: 'tag-multiple-outline',
      add: texts.discounts_add,
      event: 'DISCOUNT_CHANGED',
      key: 'discount',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(DiscountsApi).anew().retrieveDiscounts(userId, businessId);
  }

  /**
   * The amount is worded in the session's currency, and a discount without a name gets an empty
   * one.
   */
  row(discount: Discount) {
    return new AmountRow({
      id: discount.id,
      name: discount.name ?? '',
      text: describeOffer(discount),
      amount: describeTerms(discount, session().getCurrency()),
      onPress: () => this.open(discount),
      testID: `discount-manager-${discount.id}`,
    });
  }

  /**
   * Adding needs the same permission that OfferForm asks for before saving.
   */
  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * An existing discount goes to its summary, and null goes to the form with a fresh Discount.
   * Both screens read the discount from the same discountSerialized param, so a single navigate
   * call serves the two cases.
   */
  open(discount: Discount | null) {
    const screen = discount ? Screens.DISCOUNT_SUMMARY : Screens.DISCOUNT_DETAIL;
    navigate(this.props.navigation, screen, { discountSerialized: (discount ?? new Discount()).getSerialized() });
  }
}

export default withAppearance(DiscountManageView);
