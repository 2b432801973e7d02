/*
 * Edits one commission rule of a member, or makes a new one, with a rate, a fixed value or both.
 * The rule arrives serialized in the route, the form works on a draft of it, and problem judges
 * the draft. What the rule applies to is settled before this screen opens and is only shown here.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { inWords } from '@/foundation/logs/inWords';
import { type Owner, session } from '@/foundation/session';
import { commission } from '@/foundation/texts/commission';
import { textsOf } from '@/foundation/texts/Localization';
import { Commission, type CommissionSerialized } from '@/models/team/Commission';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import FactRow from '@/ui/lists/FactRow';
import HintText from '@/ui/parts/HintText';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { describeTarget } from './describeRule';

const texts = textsOf(commission);

interface Params {
  businessUserId: number;
  commissionSerialized?: CommissionSerialized;
}

/** One rule: a part of what is sold, an amount for each unit, or both. */
class CommissionManageConfigurationDetailView extends RecordForm<Commission, ScreenProps<Params>> {
  about() {
    return {
      name: 'CommissionManageConfigurationDetailView',
      title: this.isNew ? texts.commission_add : texts.commission_edit,
      testID: 'commission-detail',
      event: 'BUSINESS_COMMISSION_CHANGED',
      key: 'commission',
    } as const;
  }

  /**
   * A new rule may come in this way too, already bearing its item or category. An empty rule is
   * made only if the route brings none.
   */
  begin() {
    return this.props.route.params?.commissionSerialized?.deserialize() ?? new Commission();
  }

  /**
   * The rate is a fraction of the price: 0.1 and 1 pass, 1.2 is refused. Without a rate, a value
   * of 5 is enough, but a rule where both are missing or 0 is refused.
   */
  protected override problem({ rate, value }: Commission) {
    if ((rate ?? 0) > 1) return texts.commission_too_much;
    return rate || value ? null : texts.commission_nothing;
  }

  /**
   * The member comes from the route, as the draft is sent beside the member's id in both calls.
   */
  save({ businessId }: Owner, draft: Commission) {
    const { businessUserId } = this.props.route.params!;
    const api = ConnectionManager.getInstance(TeamApi);
    const saved = this.isNew
      ? api.createBusinessCommission(businessId, businessUserId, draft)
      : api.updateBusinessCommission(businessId, businessUserId, draft);
    // A rule that exists already gets a sentence of its own in place of the general failure.
    return inWords(saved, { 'commission/exists': () => texts.commission_already });
  }
  protected override remove({ businessId }: Owner, { id }: Commission) {
    const { businessUserId } = this.props.route.params!;
    return ConnectionManager.getInstance(TeamApi).deleteBusinessCommission(businessId, businessUserId, id);
  }

  fields() {
    return (
      <>
        <Section>
          <FactRow label={texts.commission_applies} value={describeTarget(this.state.draft)} />
        </Section>
        <Section title={texts.commission_title} fields>
          <Pair>
            <AmountField {...this.bindValue('rate')} kind="rate" placeholder={texts.commission_rate} />
            <AmountField
              {...this.bindValue('value')}
              placeholder={texts.commission_value}
              currency={session().getCurrency()}
            />
          </Pair>
          <HintText text={texts.commission_specific} />
        </Section>
      </>
    );
  }
}

export default withAppearance(CommissionManageConfigurationDetailView);
