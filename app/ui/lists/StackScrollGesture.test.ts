/*
 * Feeds widths to one gesture object through a fake navigation and records each gestureEnabled
 * value that it sets.
 */
import { StackScrollGesture } from './StackScrollGesture';

it('gives a strip the swipe only while the strip is wider than its place', () => {
  const set: unknown[] = [];
  const inside = (type: string) => ({
    getState: () => ({ type }),
    setOptions: ({ gestureEnabled }: { gestureEnabled: boolean }) => set.push(gestureEnabled),
  });
  const gesture = new StackScrollGesture();
  const stack = inside('stack') as never;
  gesture.onLayout(stack, 300);
  gesture.onContentSizeChange(stack, 301);
  gesture.onContentSizeChange(stack, 302);
  // Sets nothing, as a tab is no stack, but the 300 is still kept for the next layout.
  gesture.onContentSizeChange(inside('tab') as never, 300);
  gesture.onLayout(stack, 400);
  expect(set).toEqual([true, false, true]);
});
