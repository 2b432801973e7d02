/*
 * Edits one loyalty programme, or makes a new one when the route brings none. RecordForm is the
 * frame: begin supplies the draft, fields binds the inputs to it, problem names what is missing,
 * and save sends the result to LoyaltyApi. The days until points expire are kept in the state
 * beside the draft and are joined to it only on saving.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { LoyaltyApi } from '@/api/loyalty';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { loyalties } from '@/foundation/texts/loyalties';
import { Loyalty, type LoyaltySerialized } from '@/models/loyalty/Loyalty';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';

const texts = textsOf(loyalties);

const USUAL_DAYS = 365;

/** A field that was emptied is not 0, which stands for never. */
interface Extra {
  days: number | null;
}

/** How customers earn points, and what those are worth. */
class LoyaltyDetailView extends RecordForm<Loyalty, ScreenProps<{ loyaltySerialized?: LoyaltySerialized }>, Extra> {
  /**
   * "as const" keeps the event and the key as literal types, where plain strings would lose which
   * ones they are.
   */
  about() {
    return {
      name: 'LoyaltyDetailView',
      title: this.isNew ? texts.loyalties_add : texts.loyalties_edit,
      testID: 'loyalty-detail',
      event: 'LOYALTY_CHANGED',
      key: 'loyalty',
    } as const;
  }

  /**
   * Turns a 0 in the three earning fields into null, so that the form shows its placeholder there.
   * The expiration days are left alone, because 0 has a meaning of its own for them.
   */
  begin() {
    const loyalty = this.props.route.params?.loyaltySerialized?.deserialize() ?? new Loyalty();
    // What gives nothing is an empty field.
    return loyalty.copyWith({
      pointsVisit: loyalty.pointsVisit || null,
      pointsOrder: loyalty.pointsOrder || null,
      pointsTotal: loyalty.pointsTotal || null,
    });
  }

  protected override extra() {
    return { days: this.record.pointsExpirationDays };
  }

  protected override canSave() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * Null means that nothing is missing. One of the three ways of earning is enough, and that is
   * checked before the credit.
   */
  protected override problem(draft: Loyalty) {
    if (!draft.pointsVisit && !draft.pointsOrder && !draft.pointsTotal) return texts.loyalties_points_missing;
    // Needs both numbers, and neither may be 0. With credit switched on, 100 points and an amount
    // of 0 bring up the message; with it switched off, the same values pass.
    const hasRate = draft.pointsCreditPoints && draft.pointsCreditAmount;
    return draft.pointsCreditEnabled && !hasRate ? texts.loyalties_points_credit_missing : null;
  }

  save({ userId, businessId }: Owner, draft: Loyalty) {
    const api = ConnectionManager.getInstance(LoyaltyApi);
    // Only an emptied field becomes 365. A typed 0 is kept, which "||" in place of "??" would turn
    // into 365 as well.
    const loyalty = draft.copyWith({ pointsExpirationDays: this.state.days ?? USUAL_DAYS });
    return this.isNew
      ? api.createLoyalty(userId, businessId, loyalty)
      : api.updateLoyalty(userId, businessId, loyalty.id, loyalty);
  }

  /**
   * Switching credit off hides its two fields but does not clear them: their values stay in the
   * draft and are there again when it is switched back on.
   */
  fields() {
    // One unit of the currency, formatted for the label of the points given per amount spent.
    const unit = formatAmount(session().getCurrency(), 1);
    return (
      <>
        <Section title={texts.loyalties_earning} fields>
          <AmountField
            {...this.bindValue('pointsVisit')}
            kind="count"
            placeholder={texts.loyalties_points_visit_label}
          />
          <AmountField
            {...this.bindValue('pointsOrder')}
            kind="count"
            placeholder={texts.loyalties_points_order_label}
          />
          <AmountField
            {...this.bindValue('pointsTotal')}
            kind="measure"
            placeholder={fillText(texts.loyalties_points_total_label, { unit })}
          />
          <AmountField
            value={this.state.days}
            onChange={days => this.setState({ days })}
            kind="count"
            placeholder={texts.loyalties_points_expiration_field}
            testID="loyalty-detail-days"
          />
        </Section>
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('pointsCreditEnabled')}
            title={texts.loyalties_points_credit_title}
            subtitle={texts.loyalties_points_credit_text}
          />
        </Section>
        {this.state.draft.pointsCreditEnabled && (
          <Section fields>
            <Pair>
              <AmountField
                {...this.bindValue('pointsCreditPoints')}
                kind="count"
                placeholder={texts.loyalties_points_credit_points}
              />
              <AmountField
                {...this.bindValue('pointsCreditAmount')}
                placeholder={texts.loyalties_points_credit_amount}
              />
            </Pair>
          </Section>
        )}
      </>
    );
  }
}

export default withAppearance(LoyaltyDetailView);
