import { useLayoutEffect, useRef } from 'react';
import { Text, type TextProps } from 'react-native';

const SMALLEST = 0.7;

/** A text that shrinks until it fits its place; the browser has no such setting, so it is measured here. */
export const FitText = ({ numberOfLines = 1, adjustsFontSizeToFit = true, ...rest }: TextProps) => {
  const text = useRef<Text>(null);
  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement | null;
    if (!element || !adjustsFontSizeToFit) return;
    element.style.zoom = '';
    const { clientWidth, scrollWidth, clientHeight, scrollHeight } = element;
    // Smaller letters need less width and fewer lines, so several lines shrink by the root only.
    const room = numberOfLines === 1 ? clientWidth / scrollWidth : Math.sqrt(clientHeight / scrollHeight);
    if (room < 1) element.style.zoom = String(Math.max(SMALLEST, room));
  });
  return <Text {...rest} ref={text} numberOfLines={numberOfLines} />;
};
