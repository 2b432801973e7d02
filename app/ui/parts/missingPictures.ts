import { useEffect, useRef, useState } from 'react';
import { backend } from '@/platform/backend';
import { device } from '@/platform/device';

const LATER_MS = 5_000;

/** How each picture that did not come is asked for again. */
const waiting = new Set<() => void>();
let stops: (() => void)[] = [];

/** Calls once for each return: what is told first is only how things are. */
const onReturn = (run: () => void) => {
  let isAway = false;
  return (isHere: boolean) => {
    const isBack = isAway && isHere;
    isAway = !isHere;
    if (isBack) run();
  };
};

const askAgain = () => {
  for (const ask of [...waiting]) ask();
};

/** A shop can lose its line while the device still has its network, so both are watched, and only while pictures are missing. */
function whenBack(ask: () => void) {
  waiting.add(ask);
  if (waiting.size === 1) {
    const tell = onReturn(askAgain);
    stops = [
      device.watchNetwork(({ isConnected }) => tell(isConnected)),
      backend.documents.watchConnection(onReturn(askAgain)),
    ];
  }
  return () => {
    if (!waiting.delete(ask) || waiting.size) return;
    for (const stop of stops.splice(0)) stop();
  };
}

/**
 * Whether the picture did not come, and how to say so. It is asked for again once the network is back, and once a little
 * later: what was on its way without a network can fail after the return.
 */
export function useMissing(address: string | null): [isMissing: boolean, miss: () => void] {
  const [missing, setMissing] = useState<string | null>(null);
  const askedLater = useRef<string | null>(null);
  useEffect(() => {
    if (missing === null) return;
    const ask = () => setMissing(null);
    const later = askedLater.current === missing ? undefined : setTimeout(ask, LATER_MS);
    askedLater.current = missing;
    const stop = whenBack(() => {
      askedLater.current = null;
      ask();
    });
    return () => {
      clearTimeout(later);
      stop();
    };
  }, [missing]);
  return [missing !== null && missing === address, () => setMissing(address)];
}
