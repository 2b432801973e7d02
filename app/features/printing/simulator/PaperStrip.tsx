import { createElement, useEffect, useMemo, useRef } from 'react';
import { Animated, Easing } from 'react-native';
import type { PrintedDocument } from '@/platform/printer/simulated/paper';
import { fromBase64 } from '../escpos/bytes';
import { drawPaper } from './drawPaper';
import { readPaper, textOf } from './readPaper';

const TEETH = 26;
/** A torn edge runs in small teeth, above and below. */
const edge = Array.from({ length: TEETH * 2 + 1 }, (_, at) => [(at / TEETH / 2) * 100, at % 2 ? 5 : 0]);
const TORN = `polygon(${[
  ...edge.map(([x, y]) => `${x}% ${y}px`),
  ...edge.toReversed().map(([x, y]) => `${x}% calc(100% - ${y}px)`),
].join()})`;

/** One document as it leaves the printer. */
export function PaperStrip({ document, size }: { document: PrintedDocument; size: number }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const paper = useMemo(() => readPaper(fromBase64(document.data), size), [document.data, size]);
  const way = useRef(new Animated.Value(-60)).current;

  useEffect(() => {
    if (canvas.current) drawPaper(canvas.current, paper, size);
    Animated.timing(way, {
      toValue: 0,
      duration: 500,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: false,
    }).start();
  }, [paper, size, way]);

  return (
    <Animated.View style={{ transform: [{ translateY: way }], filter: 'drop-shadow(0 3px 5px rgba(0, 0, 0, 0.45))' }}>
      {createElement('canvas', {
        ref: canvas,
        role: 'img',
        'aria-label': textOf(paper),
        'data-testid': 'printed-paper',
        'data-pulse': paper.hasPulse || undefined,
        style: { width: '100%', display: 'block', background: '#fdfcf8', clipPath: TORN },
      })}
    </Animated.View>
  );
}
