/*
 * Edits one item of a plan: how much is taken off and how often it may be used. The item arrives
 * serialized, begin() turns it into the draft, and PartForm hands the finished draft to onComplete
 * without calling the server. The plan's form keeps it from there until the whole plan is saved.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { plan } from '@/foundation/texts/plan';
import type { SubscriptionItem, SubscriptionItemSerialized } from '@/models/subscriptions/Subscription';
import { withAppearance } from '@/ui/base/BaseComponent';
import AmountField from '@/ui/controls/AmountField';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { PartForm, type PartParams } from './PartForm';

const texts = textsOf(plan);

interface Params extends PartParams<SubscriptionItem> {
  subscriptionItemSerialized: SubscriptionItemSerialized;
}

/** What members get cheaper or for nothing, and how often. */
class SubscriptionItemDetailView extends PartForm<SubscriptionItem, Params> {
  /**
   * The button has a caption of its own because pressing it only hands the item back and saves
   * nothing yet.
   */
  about() {
    return {
      name: 'SubscriptionItemDetailView',
      title: this.record.item?.name ?? '',
      testID: 'subscription-item-detail',
      save: texts.word_done,
    };
  }

  /**
   * The params are asserted, not checked, so this screen cannot be opened without an item.
   */
  begin() {
    return this.props.route.params!.subscriptionItemSerialized.deserialize();
  }

  fields() {
    const { rate, value } = this.state.draft;
    // One of the two is enough. With a rate of 0 and no value both fields carry the message, as
    // zero counts as missing; once either is filled in, this is false and neither is required.
    const required = !rate && !value && texts.plan_off_missing;
    return (
      <>
        <Section fields>
          <Pair>
            <AmountField {...this.bindValue('rate')} kind="rate" placeholder={texts.plan_off} required={required} />
            <AmountField {...this.bindValue('value')} placeholder={texts.plan_amount_off} required={required} />
          </Pair>
        </Section>
        <Section title={texts.plan_how_often} fields>
          <Pair>
            <AmountField {...this.bindValue('quantity')} kind="count" placeholder={texts.plan_max_use} />
            <AmountField {...this.bindValue('maxDailyUse')} kind="count" placeholder={texts.plan_max_daily_use} />
          </Pair>
        </Section>
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('dailyChoice')}
            title={texts.plan_choice}
            subtitle={texts.plan_choice_text}
          />
        </Section>
      </>
    );
  }
}

export default withAppearance(SubscriptionItemDetailView);
