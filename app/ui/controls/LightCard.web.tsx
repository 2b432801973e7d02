import type { MouseEvent, PointerEvent, ReactElement } from 'react';
import * as ReactNative from 'react-native';
import { HOLD_MS, type LightCardProps } from './LightCardProps';

/** The browser's plain element, in the styles of the others. The types know devices only. */
const { unstable_createElement: element } = ReactNative as unknown as {
  unstable_createElement: (type: string, props: object) => ReactElement;
};

const styles = ReactNative.StyleSheet.create({
  card: {
    display: 'flex',
    flexDirection: 'column',
    boxSizing: 'border-box',
    borderStyle: 'solid',
    textAlign: 'left',
    cursor: 'pointer',
  } as object,
  line: { overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' } as object,
  lines: {
    overflow: 'hidden',
    display: '-webkit-box',
    WebkitBoxOrient: 'vertical',
  } as object,
});

/** A finger that moves so far scrolls, and holds nothing. */
const SLIP = 10;

/** There is one finger that holds something, so no card needs a state of its own. */
const hold = { timer: undefined as ReturnType<typeof setTimeout> | undefined, x: 0, y: 0, isOver: false };
const letGo = () => clearTimeout(hold.timer);

/** As few elements as can be, and none of what follows a finger over each of them. */
export const LightCard = ({ lines, style, accessibilityLabel, onPress, onLongPress, testID }: LightCardProps) =>
  element('div', {
    style: [styles.card, style],
    role: 'button',
    'aria-label': accessibilityLabel,
    dataSet: { touchable: '' },
    testID,
    // A press of a key is never the end of a long one.
    onClick: ({ detail }: MouseEvent) => {
      if (!hold.isOver || !detail) onPress();
    },
    onPointerDown: ({ clientX: x, clientY: y }: PointerEvent) => {
      letGo();
      const timer = setTimeout(() => {
        hold.isOver = true;
        onLongPress?.();
      }, HOLD_MS);
      Object.assign(hold, { timer, x, y, isOver: false });
    },
    onPointerMove: ({ clientX, clientY }: PointerEvent) => {
      if (Math.hypot(clientX - hold.x, clientY - hold.y) > SLIP) letGo();
    },
    onPointerUp: letGo,
    onPointerCancel: letGo,
    onPointerLeave: letGo,
    children: lines.map(({ text, style: look, most = 1 }, key) =>
      element('div', {
        key,
        style: most > 1 ? [styles.lines, look, { WebkitLineClamp: most }] : [styles.line, look],
        children: text,
      }),
    ),
  });
