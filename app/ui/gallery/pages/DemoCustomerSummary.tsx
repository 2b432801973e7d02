import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { DressedRow } from '@/ui/lists/DressedRow';
import FactRow from '@/ui/lists/FactRow';
import FigureTiles, { type Figure } from '@/ui/lists/FigureTiles';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { heightOfRow } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import DemoOrderRow from './DemoOrderRow';
import { answer, demoOrders } from './demoOrders';

interface Person {
  id: number;
  name: string;
  phone: string;
}

const purchases: Figure[] = [
  { label: 'Spent', value: '1,284.50', icon: 'bank-transfer-out' },
  { label: 'Orders', value: '86', icon: 'plus-circle-outline' },
  { label: 'Average order', value: '14.94', icon: 'table-column' },
  { label: 'Last 30 days', value: '112.30', icon: 'table-column' },
];
const activity: Figure[] = [
  { label: 'Customer', value: 'Returning', icon: 'account' },
  { label: 'First order', value: 'Mar 4, 2024', icon: 'calendar-arrow-left' },
  { label: 'Last order', value: 'Today', icon: 'calendar-arrow-right' },
  { label: 'Reviews', value: '3', icon: 'star' },
];
const nothing = () => {};

const styles = (colors: Palette) => ({
  person: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  name: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
});

class DemoCustomerSummary extends RecordSummary<Person> {
  about() {
    return {
      name: 'DemoCustomerSummary',
      title: 'Customer',
      testID: 'demo-summary',
      event: 'CUSTOMER_CHANGED',
      key: 'customer',
    } as const;
  }
  fetch() {
    return answer({ id: 1, name: 'Marta Soler', phone: '(207) 555-0148' });
  }
  protected override actions(person: Person) {
    return [
      { title: 'Merge with another', icon: 'call-merge', onPress: nothing },
      {
        title: 'Forget the phone number',
        icon: 'phone-off-outline',
        ask: 'Forget the phone number?',
        run: () => answer({ ...person, phone: 'No phone number' }),
      },
    ];
  }
  protected override floating() {
    return { title: 'New order', onPress: nothing };
  }

  renderPerson({ name, phone }: Person) {
    return (
      <Section>
        <View style={this.styles.person}>
          <AvatarComponent size={64} initials="MS" />
          <Text style={this.styles.name} accessibilityRole="header">
            {name}
          </Text>
          <IconButton icon="pencil-outline" label="Edit" accent onPress={nothing} />
        </View>
        <FactRow icon="phone-outline" label="Phone" value={phone} />
        <FactRow icon="email-outline" label="E-mail" value="marta@example.com" />
      </Section>
    );
  }

  renderOrders() {
    const orders = demoOrders.slice(0, 6).map((order, place, all) => {
      const row = new DemoOrderRow({ order, onPress: nothing });
      const ground = this.wide ? 'stripes' : 'edges';
      const dressed = new DressedRow(row, { ground, place, last: place === all.length - 1, lineFrom: 96 });
      return (
        <View key={order.id} style={{ height: heightOfRow(dressed) }}>
          {dressed.renderComponent()}
        </View>
      );
    });
    return (
      <Section title="Last orders" link="View all" onPress={nothing} bare>
        {orders}
      </Section>
    );
  }

  sections(person: Person) {
    return [
      { side: true, body: this.renderPerson(person) },
      {
        side: true,
        body: (
          <Section title="Addresses" onPress={nothing}>
            <OptionRowComponent
              icon="map-marker-outline"
              title="18 Commercial Street"
              subtitle="Portland, ME 04101"
              onPress={nothing}
            />
          </Section>
        ),
      },
      {
        side: true,
        body: (
          <Section title="Stored cards" onPress={nothing} bare>
            <EmptySectionComponent icon="credit-card-outline" title="No card stored yet" style={this.theme.mh24} />
          </Section>
        ),
      },
      {
        side: true,
        body: (
          <Section title="Balances">
            <FactRow label="Points" value="340" />
            <FactRow label="Gift card" value="$25.00" />
          </Section>
        ),
      },
      {
        body: (
          <Section title="Purchases" bare>
            <FigureTiles figures={purchases} />
          </Section>
        ),
      },
      {
        body: (
          <Section title="Activity" bare>
            <FigureTiles figures={activity} />
          </Section>
        ),
      },
      { body: this.renderOrders() },
    ];
  }
}

export default withAppearance(DemoCustomerSummary, styles);
