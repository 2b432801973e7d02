/*
 * Lists a plan's items with their limits and terms, followed by the plan's own limits on use. The
 * wording comes from describeLimits and describeTerms, and this component only arranges it in one
 * section.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { plan as planTexts } from '@/foundation/texts/plan';
import { toAmount } from '@/models/amounts';
import type { Subscription } from '@/models/subscriptions/Subscription';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { describeLimits, describeTerms } from './benefits';
import TermsRow from './TermsRow';

const texts = textsOf(planTexts);

/** What a plan gives, as its seller and whoever is about to join read it. */
export function PlanBenefits({ plan: { items, currency, maxUse, maxDailyUse } }: { plan: Subscription }) {
  // Without items the whole section is gone, including the rows for maxUse and maxDailyUse, even
  // when those are above zero.
  if (!items?.length) return null;
  return (
    <Section title={texts.plan_benefits}>
      {items.map(item => (
        <TermsRow
          key={item.id}
          title={item.item?.name ?? ''}
          text={describeLimits(item, items)}
          terms={describeTerms(item, currency)}
          testID="plan-benefit"
        />
      ))}
      {toAmount(maxUse) > 0 && <FactRow label={texts.plan_free_period} value={String(maxUse)} />}
      {toAmount(maxDailyUse) > 0 && <FactRow label={texts.plan_free_day} value={String(maxDailyUse)} />}
    </Section>
  );
}
