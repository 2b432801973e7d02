/*
 * Draws one printed document as a strip of torn paper in the browser. The base64 data is read once
 * by readPaper, and that one result feeds both the strip and the enlarged copy, each on a canvas
 * of its own. A document that only opens the drawer and prints no rows becomes a picture of the
 * drawer instead. Holding the paper is local state of the strip.
 */
import { type CSSProperties, createElement, useEffect, useMemo, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import type { PrintedDocument } from '@/platform/printer/simulated/paper';
import { fromBase64 } from '../escpos/bytes';
import { drawPaper } from './drawPaper';
import { type Paper, readPaper, textOf } from './readPaper';

const TEETH = 26;
/** A torn edge runs in small teeth, above and below. */
const edge = Array.from({ length: TEETH * 2 + 1 }, (_, at) => [(at / TEETH / 2) * 100, at % 2 ? 5 : 0]);
/**
 * The points go left to right along the top and then back along the bottom, so the outline never
 * crosses itself. With 26 teeth there are 53 points: the first lies at 0% and 0px, the second at
 * about 1.92% and 5px.
 */
const TORN = `polygon(${[
  ...edge.map(([x, y]) => `${x}% ${y}px`),
  ...edge.toReversed().map(([x, y]) => `${x}% calc(100% - ${y}px)`),
].join()})`;

const sheet: CSSProperties = { width: '100%', display: 'block', background: '#fdfcf8', clipPath: TORN };
const hand: CSSProperties = {
  position: 'fixed',
  inset: 0,
  zIndex: 2147483647,
  overflow: 'auto',
  padding: '24px 12px',
  background: 'rgba(20, 22, 28, 0.7)',
};
const SHADOW = 'drop-shadow(0 3px 5px rgba(0, 0, 0, 0.45))';

/** Drawn again for each place, as wide as that is. */
function Sheet({ paper, size, testID }: { paper: Paper; size: number; testID: string }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  // The canvas exists only once React has mounted it, so drawing belongs in an effect.
  useEffect(() => {
    if (canvas.current) drawPaper(canvas.current, paper, size);
  }, [paper, size]);
  return createElement('canvas', {
    ref: canvas,
    role: 'img',
    'aria-label': textOf(paper),
    'data-testid': testID,
    style: sheet,
  });
}

/** One document as it leaves the printer. A press takes it into the hand, another one lays it back. */
export function PaperStrip({ document: { data }, size }: { document: PrintedDocument; size: number }) {
  // Keeps the same paper object while data and size stay equal. Sheet draws again whenever that
  // object changes, so without this each render of the parent would redraw the canvas.
  const paper = useMemo(() => readPaper(fromBase64(data), size), [data, size]);
  const [isHeld, setIsHeld] = useState(false);
  const way = useRef(new Animated.Value(-60)).current;
  useEffect(() => {
    const motion = { toValue: 0, duration: 500, easing: Easing.out(Easing.cubic), useNativeDriver: false };
    Animated.timing(way, motion).start();
  }, [way]);

  if (paper.hasPulse && !paper.rows.length)
    return (
      <View style={styles.drawer} testID="opened-drawer">
        <Text style={styles.drawerText}>Cash drawer opened</Text>
        <View style={styles.coins}>
          {COINS.map(color => (
            <View key={color} style={[styles.coin, { backgroundColor: color }]} />
          ))}
        </View>
      </View>
    );
  // The filter on this view would make it the frame for anything fixed inside it, so the enlarged
  // copy goes to the body to cover the window. Its portal sits beside the clickable strip, not
  // within it: React passes clicks up through portals, and the closing click would otherwise open
  // the paper again.
  return (
    <Animated.View style={{ transform: [{ translateY: way }], filter: SHADOW }}>
      {createElement(
        'div',
        { onClick: () => setIsHeld(true), style: { cursor: 'zoom-in' } },
        <Sheet paper={paper} size={size} testID="printed-paper" />,
      )}
      {isHeld &&
        createPortal(
          createElement(
            'div',
            { onClick: () => setIsHeld(false), style: hand },
            createElement(
              'div',
              { style: { maxWidth: size * 10, margin: 'auto', filter: SHADOW } },
              <Sheet paper={paper} size={size} testID="held-paper" />,
            ),
          ),
          globalThis.document.body,
        )}
    </Animated.View>
  );
}

/**
 * Each color is also the key of its coin, so no two may be equal.
 */
const COINS = ['#d9a441', '#c9cedb', '#b87333', '#e8c66a'];
const styles = StyleSheet.create({
  drawer: {
    padding: 10,
    gap: 8,
    borderRadius: 4,
    borderBottomWidth: 6,
    borderColor: '#0b0c10',
    backgroundColor: '#3b4150',
  },
  drawerText: { color: '#e8eaf0', fontSize: 12, fontWeight: '600' },
  coins: { flexDirection: 'row', gap: 6 },
  coin: { flex: 1, height: 12, borderRadius: 6 },
});
