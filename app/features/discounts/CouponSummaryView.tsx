/*
 * Shows one coupon read-only: its code and type, the discount it grants and its limits. The coupon
 * from the route is there at once through begin, and fetch asks the server for it by the same id.
 * Changes are made elsewhere, as openForm passes the coupon on to the detail screen. The sections
 * are built from the coupon they are given and not from the route, so they can show a newer state
 * than the one that was handed over.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import type { EventAction } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { coupons } from '@/foundation/texts/coupons';
import { textsOf } from '@/foundation/texts/Localization';
import type { Currency } from '@/models/places/Currency';
import { type Coupon, type CouponSerialized, CouponType } from '@/models/prices/Coupon';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import DiscountComponent from './DiscountComponent';
import { describeCouponType, describeUses } from './describeCoupon';
import { describeOffer } from './describeOffer';

const texts = textsOf(coupons);

interface Params {
  /**
   * Serialized, because a route carries plain data; begin makes a Coupon of it again.
   */
  couponSerialized: CouponSerialized;
  /** What has just been done with it, if anything. */
  action?: EventAction;
}

/** One coupon: its code, what it grants, and how often. */
class CouponSummaryView extends RecordSummary<Coupon, ScreenProps<Params>> {
  about() {
    return {
      name: 'CouponSummaryView',
      title: texts.coupons_coupon,
      testID: 'coupon-summary',
      event: 'COUPON_CHANGED',
      key: 'coupon',
    } as const;
  }

  /**
   * Null stands for a route without a coupon, whereas the form would start a blank one in that
   * case.
   */
  protected override begin() {
    return this.props.route.params?.couponSerialized?.deserialize() ?? null;
  }

  fetch({ userId, businessId }: Owner) {
    // The route supplies just the id here, and null is passed on when there is no coupon. The
    // owner's ids say whose coupon is asked for.
    return ConnectionManager.getInstance(DiscountsApi).retrieveCoupon(userId, businessId, this.begin()?.id ?? null);
  }

  /**
   * The same permission lets a user add coupons in the list.
   */
  protected override canAct() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * Hands over the coupon it is given, not the one from the route, which may be older by now.
   */
  protected override openForm(coupon: Coupon) {
    navigate(this.props.navigation, Screens.COUPON_DETAIL, { couponSerialized: coupon.getSerialized() });
  }

  sections(coupon: Coupon) {
    // The plan and the trial days are shown for subscription coupons alone, and the days just when
    // there are some: 14 gets a row, 0 does not. A missing plan is not a gap but means any plan,
    // hence its own text.
    const { name, code, type, discount, subscription, trialDays, maxUse, maxUserUse } = coupon;
    // The discount stands outside the type check since either type can grant one; a coupon that
    // gives trial days alone has no such section. The limits go through describeUses for the sake
    // of 0, which is what the form writes for an empty field, meaning no limit.
    return [
      {
        body: (
          <>
            <Section>
              <FactRow label={name ?? ''} value={code ?? ''} strong testID="coupon-summary-code" />
              <FactRow label={texts.coupons_type} value={describeCouponType(coupon)} />
              {type === CouponType.SUBSCRIPTION && (
                <>
                  <FactRow label={texts.coupons_plan} value={subscription?.name ?? texts.coupons_any_plan} />
                  {!!trialDays && <FactRow label={texts.coupons_trial_days} value={String(trialDays)} />}
                </>
              )}
            </Section>
            {discount && (
              <Section title={texts.word_discount}>
                <DiscountComponent
                  discount={discount}
                  currency={session().getCurrency() as Currency | null}
                  text={describeOffer(discount)}
                />
              </Section>
            )}
            <Section title={texts.coupons_limits}>
              <FactRow label={texts.coupons_max_use} value={describeUses(maxUse)} testID="coupon-summary-uses" />
              <FactRow label={texts.coupons_max_user_use} value={describeUses(maxUserUse)} />
            </Section>
          </>
        ),
      },
    ];
  }
}

export default withAppearance(CouponSummaryView);
