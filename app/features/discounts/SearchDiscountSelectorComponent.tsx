/*
 * Lets somebody pick a discount to give by hand, from a sheet that lists the stored ones. Above
 * the list, head can add a panel for a typed discount and a row that leads to a coupon, each only
 * if the parent asks for it through the props. A typed discount leaves through the sheet's answer,
 * whereas the coupon row closes the sheet and calls onCoupon.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { EventType } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { discounts } from '@/foundation/texts/discounts';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import type { Currency } from '@/models/places/Currency';
import { Discount, DiscountType } from '@/models/prices/Discount';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import QuickDiscountComponent from './QuickDiscountComponent';

const texts = textsOf(discounts, sale);

interface SearchDiscountProps {
  currency: Currency | null;
  /** One can also be typed that exists nowhere else. */
  quickDiscount?: boolean;
  /** Given where a manager who misses one may go and make it. */
  navigation?: ScreenProps['navigation'];
  /** Given where a customer may hold a code in place of a discount. */
  onCoupon?: () => void;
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

  /**
   * Leaves out only the discounts of type ASSIGN, which the form labels as automatic. One without
   * a type stays in the list, in line with the form, which opens such a discount as MANUAL.
   */
  async fetch({ userId, businessId }: Owner) {
    const discounts = await ConnectionManager.getInstance(DiscountsApi).retrieveDiscounts(userId, businessId);
    return discounts.filter(({ type }) => type !== DiscountType.ASSIGN);
  }

  words({ name }: Discount) {
    return name ?? '';
  }

  /**
   * The title words the whole discount in the sale's currency, while words gives the bare name.
   */
  row(discount: Discount, { onPress }: { onPress: () => void }) {
    return new ChoiceRowComponent({
      title: describeDiscount(discount, this.props.currency),
      icon: 'sale-outline',
      onPress,
      testID: 'search-discount-row',
    });
  }

  /**
   * Asks for three things: a navigation prop, the permission to manage, and a form screen that can
   * be opened. add relies on the first when it uses navigation without a check, so that condition
   * has to stay.
   */
  protected override canAdd() {
    const isManager = ApplicationManager.getInstance().hasProfessionalPermission();
    return !!this.props.navigation && isManager && canOpen(Screens.DISCOUNT_DETAIL);
  }
  /**
   * Starts the form with the given name filled in. The discount has no id yet and is stored only
   * when the form is saved.
   */
  override add(name: string) {
    const discountSerialized = new Discount().copyWith({ name }).getSerialized();
    navigate(this.props.navigation!, Screens.DISCOUNT_DETAIL, { discountSerialized });
  }

  /**
   * Closes the sheet before telling the parent, so that whatever onCoupon opens comes after the
   * dismissal has been asked for.
   */
  private handleOnPressCoupon = () => {
    this.dismiss();
    this.props.onCoupon?.();
  };

  /**
   * The typed discount is answered as a list of one, because answer takes a list here. It doesn't
   * pass through fetch or its filter.
   */
  protected override head() {
    const { quickDiscount, currency, onCoupon } = this.props;
    return (
      <>
        {quickDiscount && (
          <QuickDiscountComponent currency={currency} onDiscount={discount => this.answer([discount])} />
        )}
        {onCoupon && (
          <ChoiceRowComponent
            title={texts.sale_coupon_add}
            icon="ticket-percent-outline"
            onPress={this.handleOnPressCoupon}
            testID="search-discount-coupon"
          />
        )}
      </>
    );
  }
}

export default withAppearance(SearchDiscountSelectorComponent);
