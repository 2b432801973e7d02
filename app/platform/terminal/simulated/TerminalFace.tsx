/*
 * Draws the terminal's screen, its two keys and the customer's card from the `state` it is handed.
 * The screen shows a running operation first, then a ledger entry while it is fresh, and otherwise
 * “Ready”. Presses leave through `onPress` as a `Key`, and what they change comes back only as a
 * new `state`. The sole things kept here are the step of the waves and the position of the card.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Pressable, Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { toMoney } from './money';
import { type Key, type LedgerEntry, type TerminalState, takenFrom } from './script';
import { INK, styles } from './TerminalFace.styles';

/**
 * Measured from the entry's own `at` whenever the face is drawn, and no timer here ends it: the
 * result leaves at the first render after the limit. An entry 3,999 ms old still shows, one of
 * 4,000 ms does not.
 */
const RESULT_MS = 4_000;
const TITLES: Record<string, string> = {
  sale: 'Sale',
  refund: 'Refund',
  independentRefund: 'Refund',
  voidTransaction: 'Void',
  tipAdjustment: 'Tip',
  closeBatch: 'Settling the batch',
};
/**
 * From the smallest arc to the largest, because `Running` lights them by index. Each path also
 * serves as its React key, so no two may be equal.
 */
const WAVES = ['M14 20a10 10 0 0 1 0 16', 'M21 14a18 18 0 0 1 0 28', 'M28 8a26 26 0 0 1 0 40'];

/** The last thing that happened, for as long as a terminal shows it. */
const freshResult = ([last]: LedgerEntry[]) => (last && Date.now() - Date.parse(last.at) < RESULT_MS ? last : null);

function Result({ entry }: { entry: LedgerEntry }) {
  // Only '05' counts as declined. Every other code, '10' or '0' for instance, gets the tick and
  // the amount taken.
  const isApproved = entry.respCode !== '05';
  return (
    <>
      <Text style={[styles.mark, !isApproved && styles.markDeclined]}>{isApproved ? '✓' : '✕'}</Text>
      <Text style={styles.hint}>{entry.respMsg}</Text>
      {isApproved && <Text style={styles.small}>{toMoney(takenFrom(entry), entry.currency)}</Text>}
    </>
  );
}

function Running({ operation, amount, currency }: NonNullable<TerminalState['running']>) {
  const [shown, setShown] = useState(0);
  useEffect(() => {
    // With three waves the count runs 0, 1, 2, 3 and back to 0, as the remainder is taken by 4.
    // The extra step is the one where all are dim, and a round takes 1.2 s.
    const timer = setInterval(() => setShown(count => (count + 1) % (WAVES.length + 1)), 300);
    return () => clearInterval(timer);
  }, []);
  return (
    <>
      <Text style={styles.small}>{TITLES[operation] ?? operation}</Text>
      {amount > 0 && <Text style={styles.amount}>{toMoney(amount, currency)}</Text>}
      <Svg width={44} height={56} viewBox="0 0 44 56">
        {WAVES.map((wave, at) => (
          <Path
            key={wave}
            d={wave}
            stroke={INK}
            strokeWidth={4}
            strokeLinecap="round"
            fill="none"
            opacity={at < shown ? 1 : 0.15}
          />
        ))}
      </Svg>
      <Text style={styles.hint}>{operation === 'closeBatch' ? 'One moment' : 'Tap, insert or swipe'}</Text>
    </>
  );
}

/** A small terminal with its customer's card beside it. */
export function TerminalFace({ state, onPress }: { state: TerminalState; onPress: (key: Key) => void }) {
  const { running, ledger } = state;
  const result = running ? null : freshResult(ledger);
  // Kept in a ref so that renders during the movement go on with the same value; a new one would
  // drop the card back to its place.
  const lift = useRef(new Animated.Value(0)).current;

  const present = () => {
    const to = (toValue: number) => Animated.timing(lift, { toValue, duration: 220, useNativeDriver: false });
    // Up in 220 ms, a rest of 200 ms, down in 220 ms. The key below is reported at once and does
    // not wait for these 640 ms.
    Animated.sequence([to(-64), Animated.delay(200), to(0)]).start();
    onPress('card');
  };
  return (
    <View style={styles.scene}>
      <View style={styles.body}>
        <View style={styles.screen} aria-live="polite" testID="terminal-screen">
          {running ? (
            <Running {...running} />
          ) : result ? (
            <Result entry={result} />
          ) : (
            <Text style={styles.hint}>Ready</Text>
          )}
        </View>
        <View style={styles.keys}>
          <Pressable
            role="button"
            aria-label="Cancel at the terminal"
            testID="terminal-cancel"
            disabled={!running}
            style={[styles.key, styles.cancel, !running && styles.resting]}
            onPress={() => onPress('cancel')}
          >
            <Text style={styles.keyText}>✕ Cancel</Text>
          </Pressable>
          <Pressable
            role="button"
            aria-label="Let the bank decline"
            testID="terminal-decline"
            disabled={!running}
            style={[styles.key, styles.decline, !running && styles.resting]}
            onPress={() => onPress('decline')}
          >
            <Text style={styles.keyText}>Decline</Text>
          </Pressable>
        </View>
      </View>
      <Animated.View style={{ transform: [{ translateY: lift }] }}>
        <Pressable
          role="button"
          aria-label="Present the card"
          testID="terminal-card"
          disabled={!running}
          style={[styles.card, !running && styles.cardResting]}
          onPress={present}
        >
          <View style={styles.chip} />
          <Text style={styles.cardText}>{running ? 'Tap to pay' : 'Test card'} •••• 0119</Text>
        </Pressable>
      </Animated.View>
    </View>
  );
}
