import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { session } from '@/foundation/session';
import { coupons } from '@/foundation/texts/coupons';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { type Coupon, CouponType } from '@/models/prices/Coupon';
import { withAppearance } from '@/ui/base/BaseComponent';
import { CodeSheet } from '@/ui/sheets/CodeSheet';

const texts = textsOf(coupons, sale);

interface CouponProps {
  /** Asks for a coupon by its code; left out, for one of the business that sells here. */
  find?: (code: string) => Promise<Coupon>;
}

/** Looks a coupon up by its code and answers with it. */
class AddCouponSelectorComponent extends CodeSheet<CouponProps, Coupon> {
  about() {
    return {
      title: texts.sale_coupon_add,
      placeholder: texts.sale_coupon_code,
      confirmTitle: texts.word_add,
      unknown: texts.coupons_not_found,
      testID: 'coupon',
    };
  }

  protected find(code: string) {
    if (this.props.find) return this.props.find(code);
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    return ConnectionManager.getInstance(DiscountsApi).retrieveCouponFromCode(
      userId,
      businessId,
      code,
      CouponType.ORDER,
    );
  }
}

export default withAppearance(AddCouponSelectorComponent);
