import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';
import type { FollowingProps } from './FollowingProps';

const EASE_OUT = 'cubic-bezier(0.22, 0.61, 0.36, 1)';

/** Where a sheet stands, counted in snap points: -1 is closed, 0 the lowest of them. */
export class SheetPlace {
  value = -1;
  readonly followers = new Set<(duration: number) => void>();

  /** Without a duration at once, as a finger wants it. */
  moveTo(place: number, duration = 0) {
    this.value = place;
    // The browser only leads on from a place that it knows.
    if (duration) document.body.getBoundingClientRect();
    for (const follow of this.followers) follow(duration);
  }
}

const between = (at: number[], results: number[], place: number) => {
  const above = at.findIndex(end => place < end);
  if (above <= 0) return above < 0 ? results[results.length - 1] : results[0];
  const part = (place - at[above - 1]) / (at[above] - at[above - 1]);
  return results[above - 1] + part * (results[above] - results[above - 1]);
};

/** A view that moves with a sheet. The browser does it by itself, so a page that computes does not hold it up. */
export const Following = ({ place, at, opacity, translateY, ref, ...rest }: FollowingProps<SheetPlace>) => {
  const view = useRef<View>(null);
  useImperativeHandle(ref, () => view.current as View, []);
  const course = useRef({ at, opacity, translateY });
  course.current = { at, opacity, translateY };

  const follow = useRef((duration: number) => {
    const element = view.current as unknown as HTMLElement | null;
    if (!element) return;
    const { at, opacity, translateY } = course.current;
    element.style.transition = duration ? `transform ${duration}ms ${EASE_OUT}, opacity ${duration}ms ${EASE_OUT}` : '';
    if (opacity) element.style.opacity = String(between(at, opacity, place.value));
    if (translateY) element.style.transform = `translateY(${between(at, translateY, place.value)}px)`;
  }).current;

  useLayoutEffect(() => {
    place.followers.add(follow);
    return () => {
      place.followers.delete(follow);
    };
  }, [place, follow]);
  // Another height of the window or the keyboard: there at once.
  const ends = [at, opacity, translateY].join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the ends say when
  useLayoutEffect(() => follow(0), [follow, ends]);
  return <View {...rest} ref={view} />;
};
