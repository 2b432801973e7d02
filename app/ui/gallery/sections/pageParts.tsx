/*
 * Lays out the controls and rows of pages with fixed sample values, one specimen for each group.
 * Fields and choices sit in a Kept, whose child function receives a value and the callback that
 * takes the next one, so they can be tried by hand without state in this module. The casts on the
 * initial values, such as 1234.5 as number | null, widen the inferred type so that an emptied
 * field may answer null. Months of a Date count from zero: new Date(2026, 2, 1) is 1 March 2026,
 * and new Date(2024, 1, 29) is the leap day of 2024.
 */
import { View } from 'react-native';
import ActionBar from '@/ui/controls/ActionBar';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import { DateRange, type Range } from '@/ui/controls/DateRange';
import FloatingButton from '@/ui/controls/FloatingButton';
import IconButton from '@/ui/controls/IconButton';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import PillButton from '@/ui/controls/PillButton';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import FactRow from '@/ui/lists/FactRow';
import FigureTiles from '@/ui/lists/FigureTiles';
import HighlightStatusComponent from '@/ui/lists/HighlightStatusComponent';
import PersonRow from '@/ui/lists/PersonRow';
import NoteComponent from '@/ui/parts/NoteComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';
import { Kept } from '../Kept';
import Specimen from '../Specimen';

/**
 * For samples whose press has no result to show. Handing over a function and leaving it out are
 * different samples: the FactRow and the disabled IconButton get none, and of the two FigureTiles
 * only Orders has one.
 */
const nothing = () => {};
/**
 * Without as const the value 'row' would widen to string, which the style type of View does not
 * accept. The object is shared by two specimens, so a change to the gap moves the icon buttons and
 * the status tiles alike.
 */
const line = { flexDirection: 'row', alignItems: 'center', gap: 16 } as const;
/**
 * The null of All is a choice like the others and not a missing value, which is why the Kept
 * around the chips is typed string | null. It starts at 'open', so In progress is the value handed
 * over first. All has no colour of its own, so the chips are seen with and without one.
 */
const states = [
  { value: null, text: 'All' },
  { value: 'open', text: 'In progress', color: '#0aaf98' },
  { value: 'paid', text: 'Paid', color: '#05574c' },
];

/** What pages are made of. */
export const pageParts = () => (
  <>
    <Specimen name="IconButton: plain, accented, with a count, disabled; PillButton; StatusBadge">
      <View style={line}>
        <IconButton icon="dots-horizontal" label="More" onPress={nothing} />
        <IconButton icon="pencil-outline" label="Edit" accent onPress={nothing} />
        <IconButton icon="tune-variant" label="Filters" count={3} onPress={nothing} />
        <IconButton icon="pencil-outline" label="Edit" disabled />
        <PillButton title="Pay" onPress={nothing} />
      </View>
      <StatusBadge text="In progress" color="#0aaf98" />
    </Specimen>
    <Specimen name="NoteComponent in a Section, OrderActionButtonComponent" wide>
      <Section>
        <NoteComponent note="Rings twice, and the dog is friendly." onPressEdit={nothing} />
      </Section>
      <OrderActionButtonComponent icon="map-marker-outline" title="Show on the map" onPress={nothing} />
    </Specimen>
    <Specimen name="Section of fields: AmountField, DateField, two in a Pair" wide>
      <Section title="Terms" fields>
        <Pair>
          <Kept initial={1234.5 as number | null}>
            {(value, keep) => <AmountField placeholder="Limit" value={value} onChange={keep} currency="eur" required />}
          </Kept>
          <Kept initial={0.08875 as number | null}>
            {(value, keep) => <AmountField kind="rate" placeholder="Rate" value={value} onChange={keep} />}
          </Kept>
        </Pair>
        <Kept initial={new Date(2026, 2, 1) as Date | null}>
          {(value, keep) => <DateField placeholder="Ends" value={value} onChange={keep} testID="gallery-date" />}
        </Kept>
      </Section>
    </Specimen>
    <Specimen name="Section of rows: PersonRow, FactRow" wide>
      <Section title="Seller" link="View all" onPress={nothing}>
        <PersonRow name="Marta Soler" text="marta@example.com" initials="MS" onPress={nothing} />
        <PersonRow name="Íñigo García" initials="ÍG" selected onPress={nothing} />
        <FactRow label="Sold" value="$1,284.50" strong />
      </Section>
    </Specimen>
    <Specimen name="FigureTiles" wide>
      <FigureTiles
        figures={[
          { label: 'Sold', value: '1,284.50', icon: 'cash-register' },
          { label: 'Orders', value: '86', icon: 'receipt-text-outline', onPress: nothing },
        ]}
      />
    </Specimen>
    <Specimen name="HighlightStatusComponent, plain and selected">
      <View style={line}>
        {[false, true].map(selected => (
          <HighlightStatusComponent
            key={String(selected)}
            status="Frozen"
            value="12"
            icon="snowflake"
            color="#0aaf98"
            selected={selected}
          />
        ))}
      </View>
    </Specimen>
    <Specimen name="ChoiceChips, DateRange" wide>
      <Kept initial={'open' as string | null}>
        {(value, keep) => <ChoiceChips choices={states} value={value} onChange={keep} />}
      </Kept>
      <Kept initial={{ from: new Date(2024, 1, 29), to: new Date() } as Range}>
        {(value, keep) => <DateRange value={value} onChange={keep} testID="gallery-range" />}
      </Kept>
    </Specimen>
    <Specimen name="FloatingButton, ActionBar" wide>
      <View style={{ height: 96 }}>
        <FloatingButton title="New order" onPress={nothing} />
      </View>
      <ActionBar main={{ title: 'Save', onPress: nothing }} other={{ title: 'Print', onPress: nothing }} />
    </Specimen>
  </>
);
