/*
 * Shows headers, labels, cards and rows of lists in their variants. Two kinds of parts meet here:
 * some are classes whose instances draw themselves through renderComponent, and draw turns a list
 * of these into elements; the option and switch rows are ordinary components written as JSX. Rows
 * that react to a press take their value from a Kept, and the others have fixed props. The keys in
 * draw are positions, which is enough because these lists never change their order.
 */
import { Fragment } from 'react';
import { isLiteFocus } from '@/ui/base/LitePalette';
import SectionActionHeaderComponent from '@/ui/headers/SectionActionHeaderComponent';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import type { Row } from '@/ui/lists/RowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import LabelComponent from '@/ui/parts/LabelComponent';
import ManageCardComponent from '@/ui/parts/ManageCardComponent';
import SeparatorComponent from '@/ui/parts/SeparatorComponent';
import { Kept } from '../Kept';
import Specimen from '../Specimen';

/**
 * Used where a handler is wanted but no change should follow. A switch that gets it, such as
 * "Being saved", stays on, because its active prop is fixed and the new value is dropped.
 */
const nothing = () => {};

/** As screens do it: instances that announce their height and draw themselves. */
const draw = (rows: Row[]) =>
  rows.map((row, place) => <Fragment key={String(place)}>{row.renderComponent()}</Fragment>);

export const rows = () => {
  // Read on each call and not once with the module, so the samples follow the focus in force when
  // they are drawn. A single reading serves all the parts that take lite, so they cannot disagree
  // within one drawing.
  const lite = isLiteFocus();
  // The two selectable rows share one Kept, which makes the choice exclusive: it starts at 'team',
  // a press on Taxes passes 'taxes' to choose, and chosen === key then holds for that row alone.
  // The first two switches have a Kept each and turn independently. The Version row gets no
  // onPress, to show a row that only informs.
  return (
    <>
      <Specimen name="SimpleHeaderComponent, LabelComponent, SeparatorComponent">
        {draw([
          new SimpleHeaderComponent({ title: 'Opening hours', lite }),
          new LabelComponent({ label: 'Shown to customers on your page', lite }),
          new SeparatorComponent({ height: 20 }),
          new LabelComponent({ label: 'With a line below', line: true, lite }),
        ])}
      </Specimen>
      <Specimen name="SectionActionHeaderComponent: with an icon, a link, nothing">
        {draw([
          new SectionActionHeaderComponent({ title: 'Modifiers', icon: 'plus', onPress: nothing }),
          new SectionActionHeaderComponent({ title: 'Last orders', link: 'View all', onPress: nothing }),
          new SectionActionHeaderComponent({ title: 'Notes' }),
        ])}
      </Specimen>
      <Specimen name="HelpMessageComponent">
        {draw([
          new HelpMessageComponent({
            icon: 'magnify',
            title: 'Find a customer',
            subtitle: 'Type a name, an e-mail address or a phone number.',
            lite,
          }),
          new SeparatorComponent({ height: 12 }),
          new HelpMessageComponent({ title: 'Searching', subtitle: 'This takes a moment.', loading: true, lite }),
        ])}
      </Specimen>
      <Specimen name="EmptySectionComponent">
        {draw([new EmptySectionComponent({ icon: 'tag-outline', title: 'No tags yet', lite })])}
      </Specimen>
      <Specimen name="ManageCardComponent">
        {draw([
          new ManageCardComponent({
            icon: 'plus-circle-outline',
            iconSize: 30,
            title: 'Add a category',
            subtitle: 'Group what you sell, so that the till finds it faster.',
            onPress: nothing,
            lite,
          }),
        ])}
      </Specimen>
      <Specimen name="OptionRowComponent">
        <OptionRowComponent
          icon="printer-outline"
          title="Printer"
          subtitle="Receipts and kitchen tickets"
          onPress={nothing}
        />
        <OptionRowComponent icon="information-outline" title="Version" subtitle="1.0.0" />
      </Specimen>
      <Specimen name="OptionRowComponent, selectable">
        <Kept initial="team">
          {(chosen, choose) =>
            ['team', 'taxes'].map(key => (
              <OptionRowComponent
                key={key}
                icon={key === 'team' ? 'account-group-outline' : 'percent-outline'}
                title={key === 'team' ? 'Team' : 'Taxes'}
                subtitle="Opens beside the list"
                selectable
                selected={chosen === key}
                onPress={() => choose(key)}
              />
            ))
          }
        </Kept>
      </Specimen>
      <Specimen name="SwitchRowComponent">
        <Kept initial={true}>
          {(active, setActive) => (
            <SwitchRowComponent
              title="Ask for a tip"
              subtitle="The customer chooses it on the terminal"
              active={active}
              onChange={setActive}
            />
          )}
        </Kept>
        <Kept initial={false}>
          {(active, setActive) => (
            <SwitchRowComponent title="Hide out-of-stock items" active={active} onChange={setActive} />
          )}
        </Kept>
        <SwitchRowComponent title="Being saved" active loading onChange={nothing} />
        <SwitchRowComponent title="With a check mark" active useChecks onChange={nothing} />
      </Specimen>
    </>
  );
};
