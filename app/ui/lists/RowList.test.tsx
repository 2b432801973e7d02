/*
 * Checks the list by what reaches the page: which rows are drawn, when more are asked for and
 * which nodes survive a change. The first test needs only the layout; the others mount the list
 * with rows 50 high, so an offset divided by 50 is a row number. Timers are faked, so what is
 * expected before a test settles is the drawing done without waiting for a frame.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { Text } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { RowComponent } from './RowComponent';
import { RowList } from './RowList';
import { layoutRows, lineAt } from './rowLayout';

/**
 * Read while drawing and no part of the properties, so a row can show something new under the same
 * key.
 */
const stock = new Map<string, number>();
const Item = withAppearance(
  class extends RowComponent<{ name: string; height?: number; record?: { id: string } }> {
    getSize() {
      return this.props.height ?? 50;
    }
    override render() {
      const { name } = this.props;
      return <Text>{`${name}${stock.get(name) ?? ''}`}</Text>;
    }
  },
);
const items = (count: number) => Array.from({ length: count }, (_, index) => new Item({ name: `row ${index}` }));

beforeEach(() => {
  jest.useFakeTimers();
  stock.clear();
});
afterEach(() => jest.useRealTimers());
/**
 * One frame of filling asks for the next, so time runs on until that chain ends, and past the 50
 * ms in which a scroll counts as moving.
 */
const settle = () => act(async () => jest.advanceTimersByTime(1000));
const scrollTo = async (list: HTMLElement, offset: number) => {
  list.scrollTop = offset;
  fireEvent.scroll(list);
  await settle();
};

it('places titles, cells and a line that is not full without drawing them', () => {
  const title = (name: string) => new Item({ name, height: 64 });
  const cell = (height: number) => new Item({ name: 'cell', height });
  const rows = [title('A'), cell(100), cell(120), cell(100), title('B'), cell(80)];
  const lines = layoutRows(rows, 2, row => row.getSize() === 64);
  // The taller cell sets the line: 100 and 120 give 120, so the next begins at 64 + 120 = 184.
  expect(lines.map(({ top, height, rows }) => [top, height, rows.length])).toEqual([
    [0, 64, 1],
    [64, 120, 2],
    [184, 100, 1],
    [284, 64, 1],
    [348, 80, 1],
  ]);
  expect([0, 63, 64, 300, 427, 428].map(y => lineAt(lines, y))).toEqual([0, 0, 1, 3, 4, 5]);
});

it('draws a few of ten thousand rows, and those of the place it is scrolled to', async () => {
  const view = render(<RowList rows={items(10_000)} testID="list" />);
  await settle();
  expect(view.getAllByText(/^row/).length).toBeLessThan(60);
  await scrollTo(view.getByTestId('list'), 400_000);
  expect(view.getByText('row 8000')).toBeTruthy();
  expect(view.queryByText('row 0')).toBeNull();
});

it('shows the last rows after the list has become shorter than where it stood', async () => {
  const view = render(<RowList rows={items(1000)} testID="list" />);
  await scrollTo(view.getByTestId('list'), 40_000);
  // These rows are 1500 high while the offset still says 40,000, so the list has to count from its
  // own end instead.
  view.rerender(<RowList rows={items(30)} testID="list" />);
  await settle();
  expect(view.getByText('row 29')).toBeTruthy();
});

it('spreads the rows that a search has found over some frames, and keeps those that were there', async () => {
  const rows = items(200).map(({ props: { name } }) => new Item({ name, record: { id: name } }));
  const view = render(<RowList rows={rows} />);
  await settle();
  const names = () => view.getAllByText(/^row/).map(({ textContent }) => textContent);
  view.rerender(<RowList rows={[rows[3], ...rows.slice(100)]} />);
  // Row 3 is drawn already and costs nothing; four new cells use up the first drawing, which makes
  // five.
  expect(names().length).toBeLessThan(12);
  expect(names()[0]).toBe('row 3');
  await settle();
  expect(names().length).toBeGreaterThan(15);
});

it('begins with a few rows where each takes as long as several, and goes on from there', async () => {
  const heavy = items(100).map(row => Object.assign(row, { getWeight: () => 3 }));
  const view = render(<RowList rows={heavy} />);
  // Of an allowance of 4 the first row leaves 1 and the second -2, so two are drawn; mounting adds
  // ceil(4 / 3) = 2 more.
  expect(view.getAllByText(/^row/).length).toBeLessThan(6);
  await settle();
  expect(view.getAllByText(/^row/).length).toBeGreaterThan(15);
});

it('asks for more once at each end, and again when more has come', async () => {
  const onEndReached = jest.fn();
  const view = render(<RowList rows={items(100)} testID="list" onEndReached={onEndReached} />);
  await settle();
  expect(onEndReached).not.toHaveBeenCalled();
  await scrollTo(view.getByTestId('list'), 4200);
  await scrollTo(view.getByTestId('list'), 4240);
  expect(onEndReached).toHaveBeenCalledTimes(1);
  // Other rows clear the mark that the end was reached. They are 6250 high, so 5500 is near the
  // end again.
  view.rerender(<RowList rows={items(125)} testID="list" onEndReached={onEndReached} />);
  await scrollTo(view.getByTestId('list'), 5500);
  expect(onEndReached).toHaveBeenCalledTimes(2);
});

it('draws only the replaced row again', () => {
  const drawn: string[] = [];
  const Noted = withAppearance(
    class extends RowComponent<{ name: string }> {
      getSize() {
        return 50;
      }
      override render() {
        drawn.push(this.props.name);
        return <Text>{this.props.name}</Text>;
      }
    },
  );
  const rows = ['a', 'b', 'c'].map(name => new Noted({ name }));
  const view = render(<RowList rows={rows} />);
  drawn.length = 0;
  // Cells compare their row by identity: a and c are the same instances and are skipped.
  view.rerender(<RowList rows={[rows[0], new Noted({ name: 'new b' }), rows[2]]} />);
  expect(drawn).toEqual(['new b']);
});

it('never gives the cell under a finger to another record, and keeps it for the changed one', () => {
  const names = (found: string[]) => found.map(name => new Item({ name, record: { id: name } }));
  const view = render(<RowList rows={names(['Latte', 'Mocha'])} />);
  const cell = view.getByText('Latte');
  stock.set('Latte', 7);
  view.rerender(<RowList rows={names(['Latte Art Class', 'Latte', 'Mocha'])} />);
  // The key comes from the record's id, so the node moves down a place with its record and only
  // its text changes.
  expect(view.getByText('Latte7')).toBe(cell);
  view.rerender(<RowList rows={names(['Mocha'])} />);
  expect(cell.isConnected).toBe(false);
});
