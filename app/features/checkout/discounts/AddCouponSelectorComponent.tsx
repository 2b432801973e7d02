import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { ServerError } from '@/foundation/logs/ServerError';
import { session } from '@/foundation/session';
import { coupons } from '@/foundation/texts/coupons';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { type Coupon, CouponType } from '@/models/prices/Coupon';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { TextSheetContent } from '@/ui/sheets/TextSheetContent';

const texts = textsOf(coupons, sale);

interface CouponProps {
  /** Asks for a coupon by its code; left out, for one of the business that sells here. */
  find?: (code: string) => Promise<Coupon>;
}

interface State {
  code: string;
  loading: boolean;
  problem: string | null;
}

function findForSale(code: string) {
  const { userId = null, businessId = null } = session().getOwner() ?? {};
  const client = ConnectionManager.getInstance(DiscountsApi);
  return client.retrieveCouponFromCode(userId, businessId, code, CouponType.ORDER);
}

/** Looks a coupon up by its code and answers with it. */
class AddCouponSelectorComponent extends AnswerSheet<CouponProps, void, Coupon, State> {
  override state: State = { code: '', loading: false, problem: null };

  protected override opened() {
    // What was looked up before is no answer to the new question.
    this.turn('lookup');
    this.setState({ code: '', loading: false, problem: null });
  }

  protected override look() {
    return { snapPoints: [230], label: texts.sale_coupon_add, testID: 'coupon' };
  }

  handleOnPressContinue = async () => {
    const code = this.state.code.trim();
    if (!code || this.state.loading) return;
    const current = this.turn('lookup');
    this.setState({ loading: true, problem: null });
    try {
      const coupon = await (this.props.find ?? findForSale)(code);
      if (current()) this.answer(coupon);
    } catch (failure) {
      error('AddCouponSelectorComponent/handleOnPressContinue', failure);
      const isUnknown =
        failure instanceof ServerError && failure.reference === ErrorReferences.GENERAL_RECORD_NOT_FOUND;
      if (current()) this.setState({ problem: isUnknown ? texts.coupons_not_found : connectionErrorTitle(failure) });
    }
    if (current()) this.setState({ loading: false });
  };

  protected override content() {
    const { code, loading, problem } = this.state;
    return (
      <TextSheetContent
        title={texts.sale_coupon_add}
        placeholder={texts.sale_coupon_code}
        value={code}
        onChangeText={text => this.setState({ code: text, problem: null })}
        onSubmitEditing={this.handleOnPressContinue}
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={40}
        confirmTitle={texts.word_add}
        onConfirm={this.handleOnPressContinue}
        loading={loading}
        problem={problem}
        testIDPrefix="coupon"
      />
    );
  }
}

export default withAppearance(AddCouponSelectorComponent);
