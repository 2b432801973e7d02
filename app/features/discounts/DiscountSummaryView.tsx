/*
 * Shows one discount for reading: its terms, how it is given, what it applies to and when it
 * holds. The discount from the route supplies the id with which fetch retrieves the record again.
 * sections then lays out the discount it is handed, with renderDetail and renderWhen for the parts
 * that vary, and openForm passes the discount on to the form for editing.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DiscountsApi } from '@/api/discounts';
import { describeTerms } from '@/foundation/captions/describeDiscount';
import { describeDays, describeHours } from '@/foundation/captions/describeValidity';
import type { EventAction } from '@/foundation/EventManager';
import { formatDateYear } from '@/foundation/format/dates';
import { type Owner, session } from '@/foundation/session';
import { discount as discountTexts } from '@/foundation/texts/discount';
import { textsOf } from '@/foundation/texts/Localization';
import { validity } from '@/foundation/texts/validity';
import type { Discount, DiscountDetail, DiscountSerialized } from '@/models/prices/Discount';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { describeGiven, isLimited } from './describeOffer';
import { describeLimit } from './limits';

const texts = textsOf(discountTexts, validity);

/**
 * OfferForm.leave sends both of these after a save, with discountSerialized as the param named in
 * the form's place(). A press in the list sends the discount alone.
 */
interface Params {
  discountSerialized: DiscountSerialized;
  /** What has just been done with it, if anything. */
  action?: EventAction;
}

/** One discount: what it takes off, from what, and when. */
class DiscountSummaryView extends RecordSummary<Discount, ScreenProps<Params>> {
  about() {
    return {
      name: 'DiscountSummaryView',
      title: texts.discount_title,
      testID: 'discount-summary',
      event: 'DISCOUNT_CHANGED',
      key: 'discount',
    } as const;
  }

  /**
   * Gives null when the route carries no discount. fetch calls this too, and then asks with a null
   * id.
   */
  protected override begin() {
    return this.props.route.params?.discountSerialized?.deserialize() ?? null;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(DiscountsApi).retrieveDiscount(userId, businessId, this.begin()?.id ?? null);
  }

  protected override canAct() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  protected override openForm(discount: Discount) {
    navigate(this.props.navigation, Screens.DISCOUNT_DETAIL, { discountSerialized: discount.getSerialized() });
  }

  /**
   * An arrow function because sections passes it to map by itself, and it still needs this to
   * reach the loaded discount. describeLimit gets that discount along with the detail. The key
   * joins item and category id, as in the form's rows.
   */
  private renderDetail = (detail: DiscountDetail) => (
    <FactRow
      key={`${detail.itemId}-${detail.itemCategoryId}`}
      label={detail.getName()}
      value={describeLimit(detail, this.state.data)}
    />
  );

  /**
   * A discount that isn't scheduled gets one row saying that it always holds, even if dates are
   * still stored with it. A scheduled one gets four rows, where an empty result for hours, start
   * or end is replaced by a text that says so. Labels serve as keys too, so they have to differ
   * from each other.
   */
  renderWhen(discount: Discount) {
    const { scheduled, days, startedAt, endedAt } = discount;
    const facts = scheduled
      ? [
          [texts.validity_days, describeDays(days)],
          [texts.validity_hours, describeHours(discount) || texts.validity_all_day],
          [texts.validity_start, formatDateYear(startedAt) || texts.validity_no_start],
          [texts.validity_end, formatDateYear(endedAt) || texts.validity_no_end],
        ]
      : [[texts.discount_when, texts.validity_always]];
    return facts.map(([label, value]) => <FactRow key={label} label={label} value={value} />);
  }

  /**
   * isLimited chooses between two layouts: a row in the first section saying that the discount is
   * general, or a section of its own with a row for each detail. The two never appear together. A
   * dash stands in when describeTerms has nothing to say.
   */
  sections(discount: Discount) {
    const terms = describeTerms(discount, session().getCurrency()) || '–';
    return [
      {
        body: (
          <>
            <Section>
              <FactRow label={discount.name ?? ''} value={terms} strong testID="discount-summary-terms" />
              <FactRow label={texts.discount_given} value={describeGiven(discount)} />
              {!isLimited(discount) && <FactRow label={texts.discount_on} value={texts.discount_general} />}
            </Section>
            {isLimited(discount) && (
              <Section title={texts.discount_on}>{discount.details?.map(this.renderDetail)}</Section>
            )}
            <Section title={texts.discount_when}>{this.renderWhen(discount)}</Section>
          </>
        ),
      },
    ];
  }
}

export default withAppearance(DiscountSummaryView);
