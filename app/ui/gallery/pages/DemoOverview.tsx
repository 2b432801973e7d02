import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import FigureTiles, { type Figure } from '@/ui/lists/FigureTiles';
import ListTools from '@/ui/lists/ListTools';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';
import { answer } from './demoOrders';

const factors = { day: 1, week: 6.4, month: 27 };
type Period = keyof typeof factors;

class DemoOverview extends Overview<Figure[], any, { period: Period }> {
  about() {
    return { name: 'DemoOverview', title: 'Sales', testID: 'demo-overview' };
  }
  protected override extra() {
    return { period: 'day' as Period };
  }
  fetch() {
    const times = (value: number) => (value * factors[this.state.period]).toFixed(2);
    return answer([
      { label: 'Sold', value: times(2161.4), icon: 'cash-register' },
      { label: 'Tips', value: times(212), icon: 'hand-coin-outline' },
      { label: 'Refunds', value: times(18.2), icon: 'cash-refund' },
    ]);
  }
  protected override tools() {
    return (
      <ListTools>
        <ChoiceChips
          choices={[
            { value: 'day', text: 'Today' },
            { value: 'week', text: 'This week' },
            { value: 'month', text: 'This month' },
          ]}
          value={this.state.period}
          onChange={period => this.choose({ period: period as Period })}
        />
      </ListTools>
    );
  }
  sections(figures: Figure[]) {
    return [
      {
        across: true,
        body: (
          <Section title="Figures" bare>
            <FigureTiles figures={figures} />
          </Section>
        ),
      },
      {
        side: true,
        body: (
          <Section title="By payment">
            <FactRow label="Card" value="$1,529.00" />
            <FactRow label="Cash" value="$632.40" />
            <FactRow label="Together" value="$2,161.40" strong />
          </Section>
        ),
      },
      {
        body: (
          <Section title="Best customers">
            {['Harbor Yoga Studio', 'Íñigo García', 'Omar Haddad'].map((name, place) => (
              <PersonRow key={name} name={name} text={`${12 - 3 * place} orders`} initials={name[0]} />
            ))}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(DemoOverview);
