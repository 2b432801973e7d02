/*
 * Edits a coupon on top of OfferForm, which it supplies with the first draft, the fields, the
 * check and the form to be saved. A draft starts in begin, where missing choices get defaults and
 * limits of zero become empty fields; written turns it back, with zeros for empty fields and
 * without what does not fit the chosen type. The type decides much of this: a coupon for orders
 * needs a discount, one for subscriptions may grant trial days instead. Discounts and plans are
 * chosen in two selectors that are opened through refs.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { describeDiscount } from '@/foundation/captions/describeDiscount';
import { EventAction } from '@/foundation/EventManager';
import { session } from '@/foundation/session';
import { coupons } from '@/foundation/texts/coupons';
import { textsOf } from '@/foundation/texts/Localization';
import type { Currency } from '@/models/places/Currency';
import { Coupon, CouponBehavior, type CouponSerialized, CouponType } from '@/models/prices/Coupon';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import PressField from '@/ui/controls/PressField';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { OfferForm } from './OfferForm';
import SearchDiscountSelectorComponent from './SearchDiscountSelectorComponent';
import SearchSubscriptionSelectorComponent from './SearchSubscriptionSelectorComponent';

const texts = textsOf(coupons);

/** A coupon, new or saved. */
class CouponDetailView extends OfferForm<Coupon, ScreenProps<{ couponSerialized?: CouponSerialized }>> {
  /**
   * Both refs are filled by the selectors at the end of fields. Before those are mounted current
   * is null, and the ?. on it makes a press do nothing.
   */
  private discounts = React.createRef<InstanceType<typeof SearchDiscountSelectorComponent>>();
  private plans = React.createRef<InstanceType<typeof SearchSubscriptionSelectorComponent>>();

  about() {
    return {
      name: 'CouponDetailView',
      title: this.isNew ? texts.coupons_add : texts.coupons_edit,
      testID: 'coupon-detail',
      event: 'COUPON_CHANGED',
      key: 'coupon',
    } as const;
  }

  protected place() {
    // The methods are handed over detached from their object, so they are bound here; otherwise
    // this would be lost when they are called.
    const api = ConnectionManager.getInstance(DiscountsApi);
    return {
      create: api.createCoupon.bind(api),
      update: api.updateCoupon.bind(api),
      remove: api.deleteCoupon.bind(api),
      list: Screens.COUPON_MANAGER,
      summary: Screens.COUPON_SUMMARY,
      param: 'couponSerialized',
      refusals: {
        'coupon/code_taken': texts.coupons_code_taken,
        'request/still_needed': texts.coupons_needed,
      },
    };
  }

  begin() {
    // Without a serialized coupon in the route the form starts from a blank one, which then gets
    // the order type and manual behavior below.
    const coupon = this.props.route.params?.couponSerialized?.deserialize() ?? new Coupon();
    return coupon.copyWith({
      type: coupon.type ?? CouponType.ORDER,
      behavior: coupon.behavior ?? CouponBehavior.MANUAL,
      // No limit is an empty field.
      maxUse: coupon.maxUse || null,
      maxUserUse: coupon.maxUserUse || null,
      trialDays: coupon.trialDays || null,
    });
  }

  /**
   * Follows the draft in the state, so switching the type tab changes the fields, the check and
   * what is written.
   */
  private get isForSales() {
    return this.state.draft.type === CouponType.ORDER;
  }

  /**
   * A discount is enough for either type. Without one, an order coupon is refused, while a
   * subscription coupon passes with 14 trial days but not with 0 or an empty field. A plan is not
   * asked for: the summary shows a coupon without one as valid for any plan.
   */
  protected override problem({ discount, trialDays }: Coupon) {
    if (discount) return null;
    if (this.isForSales) return texts.coupons_discount_missing;
    return trialDays ? null : texts.coupons_grant_missing;
  }

  /** A code that was made stays; one that was written makes place for a new one. */
  private codeOf({ behavior, code }: Coupon) {
    // A code of mere spaces becomes null here.
    if (behavior === CouponBehavior.MANUAL) return code?.trim() || null;
    // This looks at the saved record and not at the draft. A coupon saved as generated, switched
    // to manual and back, keeps its code; one saved with a written code and switched to generated
    // gets null.
    return this.record.behavior === CouponBehavior.GENERATED ? this.record.code : null;
  }

  protected written(draft: Coupon) {
    // The type comes from the state while the rest comes from the argument, so the two must agree
    // in type. If 14 trial days and a plan were entered and the type was then switched to orders,
    // 0 days and no plan are written. The discount stays for both types.
    const plan = this.isForSales ? null : draft.subscription;
    return draft.copyWith({
      name: draft.name?.trim(),
      code: this.codeOf(draft),
      maxUse: draft.maxUse ?? 0,
      maxUserUse: draft.maxUserUse ?? 0,
      trialDays: (!this.isForSales && draft.trialDays) || 0,
      discountId: draft.discount?.id ?? null,
      subscription: plan,
      subscriptionId: plan?.id ?? null,
    });
  }

  /** Whoever keeps a list of coupons hears of a new one as of a changed one. */
  protected override announce(coupon: Coupon, action: EventAction) {
    // The action is replaced for everything but a deletion, which has to stay recognizable as
    // such.
    super.announce(coupon, action === EventAction.DELETE ? action : EventAction.UPDATE);
  }

  /**
   * The code field is there for manual coupons alone. Hiding it does not clear the draft's code,
   * so codeOf has to decide what is saved.
   */
  renderCode() {
    const { behavior } = this.state.draft;
    return (
      <Section title={texts.coupons_behavior} fields>
        <SwitchTabComponent
          {...this.bindChoice('behavior')}
          leftOption={{ label: texts.coupons_behavior_manual, icon: 'pencil-outline', value: CouponBehavior.MANUAL }}
          rightOption={{ label: texts.coupons_behavior_generated, icon: 'auto-fix', value: CouponBehavior.GENERATED }}
          flush
        />
        {behavior === CouponBehavior.MANUAL && (
          <TextInputComponent
            {...this.bind('code')}
            placeholder={texts.coupons_code}
            required
            autoCapitalize="characters"
            autoCorrect={false}
            maxLength={40}
          />
        )}
      </Section>
    );
  }

  /**
   * The selectors answer with an array, of which the first entry is taken. An empty answer gives
   * undefined, which counts as nothing chosen: the field shows its placeholder, and written saves
   * a null id.
   */
  renderGrant() {
    const { discount, subscription } = this.state.draft;
    const currency = session().getCurrency();
    return (
      <Section title={texts.coupons_grants} fields>
        <SwitchTabComponent
          {...this.bindChoice('type')}
          leftOption={{ label: texts.coupons_order, icon: 'receipt-text-outline', value: CouponType.ORDER }}
          rightOption={{ label: texts.coupons_subscription, icon: 'star-outline', value: CouponType.SUBSCRIPTION }}
          flush
        />
        <PressField
          text={discount ? describeDiscount(discount, currency) : ''}
          placeholder={texts.word_discount}
          onPress={() => this.discounts.current?.present([], ([chosen]) => this.change({ discount: chosen }))}
          testID="coupon-detail-discount"
        />
        {!this.isForSales && (
          <>
            <PressField
              text={subscription?.name ?? ''}
              placeholder={texts.coupons_plan}
              onPress={() => this.plans.current?.present([], ([chosen]) => this.change({ subscription: chosen }))}
              testID="coupon-detail-plan"
            />
            <AmountField {...this.bindValue('trialDays')} kind="count" placeholder={texts.coupons_trial_days} />
          </>
        )}
      </Section>
    );
  }

  /**
   * The two selectors are rendered along with the fields whatever the type is, so that their refs
   * are ready before a field is pressed.
   */
  fields() {
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.coupons_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
        </Section>
        {this.renderCode()}
        {this.renderGrant()}
        <Section title={texts.coupons_limits} fields>
          <Pair>
            <AmountField {...this.bindValue('maxUse')} kind="count" placeholder={texts.coupons_max_use} />
            <AmountField {...this.bindValue('maxUserUse')} kind="count" placeholder={texts.coupons_max_user_use} />
          </Pair>
        </Section>
        <SearchDiscountSelectorComponent
          ref={this.discounts}
          currency={session().getCurrency() as Currency | null}
          navigation={this.props.navigation}
        />
        <SearchSubscriptionSelectorComponent ref={this.plans} />
      </>
    );
  }
}

export default withAppearance(CouponDetailView);
