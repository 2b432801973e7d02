/*
 * Draws the terminal's ledger as a paper roll: the number of charges and the total at the top,
 * then any faults, then the entries. It keeps no state; the ledger comes in from outside, and the
 * button only calls back. Declined entries are listed faintly but count in neither figure.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Choice } from '@/platform/simulator/Choice';
import { toMoney } from './money';
import { type LedgerEntry, type TerminalState, takenFrom } from './script';

/**
 * Limits the rows alone; the count and the total cover the whole ledger.
 */
const SHOWN = 30;
/**
 * An entry with any other code counts as taken.
 */
const isDeclined = ({ respCode }: LedgerEntry) => respCode === '05';
/** What it leaves on the account of the shop. */
const worthOf = (entry: LedgerEntry) =>
  entry.tranType === 'sale' ? takenFrom(entry) : entry.tranType === 'refund' ? -entry.approvedAmount : 0;

/** The paper of the terminal: whatever became of the application, this is what the cards were charged. */
export function LedgerRoll({ state: { ledger, overlaps }, onClear }: { state: TerminalState; onClear: () => void }) {
  const taken = ledger.filter(entry => !isDeclined(entry));
  // Refunds lower the total but leave this number as it is.
  const sales = taken.filter(entry => entry.tranType === 'sale').length;
  // If `takenFrom` gives 2500 for a sale and a refund has an approved amount of 1000, the sum is
  // 1500 with 1 charge. Other types add 0. The sum is shown in the currency of the first entry, so
  // it has a meaning only while all entries share one; an empty ledger gives 0 and no currency.
  const total = taken.reduce((sum, entry) => sum + worthOf(entry), 0);
  return (
    <View style={styles.paper} testID="terminal-ledger">
      <View style={styles.line}>
        <Text style={styles.strong}>{sales === 1 ? '1 charge' : `${sales} charges`}</Text>
        <Text style={styles.strong}>{toMoney(total, ledger[0]?.currency ?? '')}</Text>
      </View>
      {overlaps.length > 0 && (
        <Text style={styles.fault}>{['Faults of the application:', ...overlaps].join('\n')}</Text>
      )}
      {ledger.slice(0, SHOWN).map(entry => (
        <View key={entry.transactionId} style={[styles.entry, isDeclined(entry) && styles.faint]}>
          <View style={styles.line}>
            <Text style={styles.text}>
              {new Date(entry.at).toLocaleTimeString('en-GB')} {entry.tranType}
            </Text>
            <Text style={styles.text}>
              {isDeclined(entry) ? 'declined' : toMoney(takenFrom(entry), entry.currency)}
            </Text>
          </View>
          <Text style={styles.reference}>
            {entry.orderId ?? 'no reference'}
            {entry.isSettlemented ? ' · settled' : ''}
          </Text>
        </View>
      ))}
      {ledger.length > 0 && (
        <View style={styles.clear}>
          <Choice role="button" title="New paper roll" isChosen onPress={onClear} />
        </View>
      )}
    </View>
  );
}

const INK = '#2b2a26';
/**
 * Defined below the component that uses it, which works because the component reads it only when
 * it renders, after the module has loaded.
 */
const styles = StyleSheet.create({
  paper: { maxHeight: 260, overflow: 'scroll', padding: 12, gap: 8, backgroundColor: '#fbf9f1', borderRadius: 2 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 8 },
  entry: { borderTopWidth: 1, borderStyle: 'dashed', borderColor: '#c9c4b4', paddingTop: 6 },
  strong: { color: INK, fontSize: 14, fontWeight: '700', fontFamily: 'monospace' },
  text: { color: INK, fontSize: 12, fontFamily: 'monospace' },
  reference: { color: INK, fontSize: 10, fontFamily: 'monospace', opacity: 0.7 },
  faint: { opacity: 0.6 },
  fault: { color: '#a1221b', fontSize: 12, fontWeight: '700' },
  clear: { alignItems: 'flex-start' },
});
