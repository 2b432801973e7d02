/*
 * Tests AnswerSheet and PickerSheet through small subclasses drawn in a SheetHost. The subclasses
 * read their behaviour from variables of this module, which beforeEach resets and a test changes
 * before the step that depends on them. Time is faked, so every test moves it on with settle
 * before it looks at what came of a tap.
 */
import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { EventManager } from '@/foundation/EventManager';
import { provideSession, session } from '@/foundation/session';
import AppearanceProvider from '../base/AppearanceContext';
import { withAppearance } from '../base/BaseComponent';
import ButtonComponent from '../controls/ButtonComponent';
import ChoiceRowComponent from '../lists/ChoiceRowComponent';
import { SheetHost } from '../sheets/SheetHost';
import { AnswerSheet } from './AnswerSheet';
import { PickerSheet } from './PickerSheet';

// The failed load below must not reach the real error log.
jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

/**
 * Looked up at each confirmation, so a test can swap it while the sheet is open.
 */
let check: (amount: number) => boolean | Promise<boolean>;
const AmountSheet = withAppearance(
  class extends AnswerSheet<object, number, number> {
    protected override accepts(amount: number) {
      return check(amount);
    }
    protected override look() {
      return { snapPoints: [300] };
    }
    protected override content(amount: number) {
      return (
        <ButtonComponent title={`Pay ${amount}`} onPress={() => this.answer(amount)} allwaysTouchable testID="pay" />
      );
    }
  },
);

interface Lot {
  id: number;
  name: string;
}
let fetchLots: (...question: unknown[]) => Promise<Lot[]>;
let pageSize: number | undefined;
let several: boolean;
/**
 * about and fetch read the variables above when they are called; a test sets them before it opens
 * the picker.
 */
const LotPicker = withAppearance(
  class extends PickerSheet<Lot> {
    about() {
      return {
        name: 'LotPicker',
        title: 'Lots',
        empty: 'No lots',
        event: 'LOT_CHANGED',
        testID: 'lots',
        several,
        pageSize,
      } as const;
    }
    fetch(...question: unknown[]) {
      return fetchLots(...question);
    }
    row({ name }: Lot, choice: { selected: boolean; onPress: () => void }) {
      return new ChoiceRowComponent({ title: name, ...choice });
    }
    words({ name }: Lot) {
      return name;
    }
  },
);

const mount = (element: React.ReactElement) =>
  render(
    <AppearanceProvider>
      <SheetHost>{element}</SheetHost>
    </AppearanceProvider>,
  );
/**
 * Moves the faked clock on by 500 ms and lets promises run in between, all inside act so that
 * React has drawn the result.
 */
const settle = () => act(async () => void (await jest.advanceTimersByTimeAsync(500)));

beforeEach(() => {
  jest.useFakeTimers();
  check = () => true;
  several = false;
  pageSize = undefined;
  // Café has the id 0, so a picker that took a falsy id for none would fail the test with a record
  // chosen before.
  fetchLots = async () => ['Café', 'Cacao', 'Té'].map((name, id) => ({ id, name }));
  // Keeps the rest of the session and fixes only its owner.
  provideSession({ ...session(), getOwner: () => ({ userId: 1, businessId: null }) });
});
afterEach(() => {
  provideSession(null);
  jest.useRealTimers();
});

describe('AnswerSheet', () => {
  const open = () => {
    const sheet = React.createRef<InstanceType<typeof AmountSheet>>();
    const view = mount(<AmountSheet ref={sheet} />);
    const answers: string[] = [];
    // The name tells which opening an answer belongs to, as in "second 30".
    const present = (amount: number, name = 'first') =>
      act(() => sheet.current!.present(amount, answer => answers.push(`${name} ${answer}`)));
    return { ...view, sheet, answers, present };
  };

  it('answers once, however often it is confirmed', async () => {
    const { present, getByTestId, answers } = open();
    present(20);
    fireEvent.click(getByTestId('pay'));
    // Both taps come before the clock moves, so the second meets an answer that is already on its
    // way.
    fireEvent.click(getByTestId('pay'));
    await settle();
    expect(answers).toEqual(['first 20']);
  });

  it('stays open on a refused answer, and calls nobody when it is closed', async () => {
    check = () => false;
    const { present, getByTestId, queryByTestId, answers, sheet } = open();
    present(20);
    fireEvent.click(getByTestId('pay'));
    await settle();
    // Still drawn after the wait: a refusal must not close the sheet.
    expect(getByTestId('pay')).toBeTruthy();
    act(() => sheet.current!.dismiss());
    await settle();
    expect(queryByTestId('pay')).toBeNull();
    expect(answers).toEqual([]);
  });

  it('drops the answer of a check that ends after the sheet was closed and opened again', async () => {
    let finish = (_: boolean) => {};
    // Leaves the check pending; finish gets its resolver only once the tap has called check, so it
    // does nothing before that.
    check = () => new Promise(resolve => (finish = resolve));
    const { present, getByTestId, answers, sheet } = open();
    present(20);
    fireEvent.click(getByTestId('pay'));
    act(() => sheet.current!.dismiss());
    present(30, 'second');
    // This approves the 20 of the first opening while the sheet already shows 30. Neither callback
    // may hear of it.
    await act(async () => finish(true));
    await settle();
    expect(answers).toEqual([]);
    // The second opening must still be able to answer: the dropped check may not leave it blocked.
    check = () => true;
    fireEvent.click(getByTestId('pay'));
    await settle();
    expect(answers).toEqual(['second 30']);
  });
});

describe('PickerSheet', () => {
  const open = async (chosen?: Lot[]) => {
    const sheet = React.createRef<InstanceType<typeof LotPicker>>();
    const answers: string[][] = [];
    const view = mount(<LotPicker ref={sheet} />);
    // Time passes between mounting and opening, so that a load begun by mounting alone would show
    // among the recorded questions.
    await settle();
    await act(async () => sheet.current!.present(chosen, lots => answers.push(lots.map(({ name }) => name))));
    return { ...view, answers };
  };

  it('finds a record without its accents and answers with one tap', async () => {
    const { getByTestId, getByText, queryByText, answers } = await open();
    // "cafe" has to match "Café" but not "Cacao", which begins with the same two letters.
    fireEvent.change(getByTestId('lots-input'), { target: { value: 'cafe' } });
    await settle();
    expect(queryByText('Cacao')).toBeNull();
    fireEvent.click(getByText('Café'));
    await settle();
    expect(answers).toEqual([['Café']]);
  });

  it('ticks several, beginning with those chosen before', async () => {
    several = true;
    const { getByText, getByTestId, answers } = await open([{ id: 0, name: 'Café' }]);
    fireEvent.click(getByText('Té'));
    fireEvent.click(getByText('Café'));
    fireEvent.click(getByText('Cacao'));
    fireEvent.click(getByTestId('lots-confirm'));
    await settle();
    // Café began ticked and its tap took it out. The others come in the order of the taps, not in
    // that of the list, where Cacao stands before Té.
    expect(answers).toEqual([['Té', 'Cacao']]);
  });

  it('asks at its first opening, and lets the source search thousands', async () => {
    const asked: unknown[] = [];
    pageSize = 2;
    fetchLots = async (...question) => {
      // Leaves out the first argument and records the rest: the search text, a 0 and the page
      // size.
      asked.push(question.slice(1));
      return [{ id: 7, name: 'Harina' }];
    };
    const { getByTestId, getByText } = await open();
    fireEvent.change(getByTestId('lots-input'), { target: { value: 'flour' } });
    await settle();
    // One question for the opening and one for the typed text; mounting adds none.
    expect(asked).toEqual([
      ['', 0, 2],
      ['flour', 0, 2],
    ]);
    // "Harina" does not contain "flour", so the picker must show what the source found without
    // filtering it again by name.
    expect(getByText('Harina')).toBeTruthy();
  });

  it('offers another try after a failed load, and loads again on its event', async () => {
    fetchLots = async () => {
      throw new Error('offline');
    };
    const { getByText } = await open();
    await settle();
    // The source recovers before the retry, so the tap alone has to bring the record.
    fetchLots = async () => [{ id: 1, name: 'Harina' }];
    fireEvent.click(getByText('Try again'));
    await settle();
    expect(getByText('Harina')).toBeTruthy();
    fetchLots = async () => [{ id: 1, name: 'Harina de maíz' }];
    // Nobody taps here: the event named in about must be enough to replace the old name with the
    // new one.
    act(() => EventManager.getInstance().dispatchEvent('LOT_CHANGED', {} as never));
    await settle();
    expect(getByText('Harina de maíz')).toBeTruthy();
  });
});
