/*
 * Lists the coupons of a business and leads from there to a single one. RecordList gets the
 * records from fetch, turns them into rows through row, and has open for both a tapped coupon and
 * a new one. The event named in about is the same one that the form and the summary name.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import type { Owner } from '@/foundation/session';
import { coupons } from '@/foundation/texts/coupons';
import { textsOf } from '@/foundation/texts/Localization';
import { Coupon } from '@/models/prices/Coupon';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountRow from '@/ui/lists/AmountRow';
import { describeCouponType, describeGrant } from './describeCoupon';

const texts = textsOf(coupons);

/** The codes that grant discounts. */
class CouponManageView extends RecordList<Coupon> {
  about() {
    return {
      name: 'CouponManagerView',
      title: texts.coupons_coupons,
      testID: 'coupon-manager',
      empty: texts.coupons_empty_title,
      emptyText: texts.coupons_empty_text,
      icon: 'ticket-percent-outline',
      add: texts.coupons_add,
      event: 'COUPON_CHANGED',
      key: 'coupon',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(DiscountsApi).retrieveCoupons(userId, businessId);
  }

  row(coupon: Coupon) {
    // A coupon without a code shows its type alone: filter(Boolean) drops the missing part, so no
    // separator is left at the front.
    return new AmountRow({
      id: coupon.id,
      name: coupon.name ?? '',
      text: [coupon.code, describeCouponType(coupon)].filter(Boolean).join(' · '),
      amount: describeGrant(coupon),
      onPress: () => this.open(coupon),
      testID: `coupon-manager-${coupon.id}`,
    });
  }

  /**
   * Adding depends on the same permission as acting on a coupon in the summary.
   */
  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * A coupon leads to its summary, null straight to the form with a blank one. Either way the
   * route carries the serialized form, which both screens deserialize in begin.
   */
  open(coupon: Coupon | null) {
    const screen = coupon ? Screens.COUPON_SUMMARY : Screens.COUPON_DETAIL;
    navigate(this.props.navigation, screen, { couponSerialized: (coupon ?? new Coupon()).getSerialized() });
  }
}

export default withAppearance(CouponManageView);
