import { getDistributedTickIndices, sortChartHourPoints, spreadLabels } from './hourSeries';
import { StackScrollGesture } from './StackScrollGesture';

it.each([
  [0, 6, []],
  [1, 6, [0]],
  [7, 6, [0, 1, 2, 4, 5, 6]],
  [10, 6, [0, 2, 4, 5, 7, 9]],
  [8, 8, [0, 1, 2, 3, 4, 5, 6, 7]],
])('labels of %d hours, with room for %d, the places %j', (count, most, places) =>
  expect(getDistributedTickIndices(count, most)).toEqual(places),
);

it('draws one hour as a line, and hours of two days one day after the other', () => {
  const labelOf = ({ hourFrom }: { hourFrom: number }) => `${hourFrom}`;
  expect(spreadLabels([{ hourFrom: 9 }], labelOf, () => [5])).toEqual([
    { label: '9', values: [5] },
    { label: '', values: [5] },
  ]);
  const night = [
    { date: '2026-03-02', hourFrom: 1 },
    { date: '2026-03-01', hourFrom: 23 },
    { date: '2026-03-01', hourFrom: 9 },
  ];
  expect(sortChartHourPoints(night).map(({ hourFrom }) => hourFrom)).toEqual([9, 23, 1]);
});

it('keeps a swipe from leaving the screen only while its strip is wider than its place', () => {
  const setOptions = jest.fn();
  const navigation = { getState: () => ({ type: 'stack' }), setOptions };
  const gesture = new StackScrollGesture();
  gesture.onContentSizeChange(navigation, 302);
  expect(setOptions).not.toHaveBeenCalled();
  gesture.onLayout(navigation, 300);
  gesture.onContentSizeChange(navigation, 301);
  expect(setOptions.mock.calls).toEqual([[{ gestureEnabled: false }], [{ gestureEnabled: true }]]);
  gesture.onLayout({ getState: () => ({ type: 'tab' }), setOptions }, 200);
  expect(setOptions).toHaveBeenCalledTimes(2);
});
