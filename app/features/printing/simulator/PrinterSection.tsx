/*
 * Shows the simulated printers and lets somebody work them: choose one, change its mood, tear off
 * its paper, or make it the printer of this device. The state of the printers is polled from
 * cloudPrinters, while the device's own settings are read on mount and again after a change made
 * here. Actions on a printer answer with the new state, which goes straight to the screen without
 * waiting for the next poll.
 */
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { cloudPrinters } from '@/platform/printer/simulated/cloudPrinters';
import type { PrinterMood, SimulatedPrinterState } from '@/platform/printer/simulated/paper';
import { Choice } from '@/platform/simulator/Choice';
import { styles as panel } from '@/platform/simulator/styles';
import { getBluetoothDevice } from '../printers';
import { PaperStrip } from './PaperStrip';
import { selectSimulatedPrinter } from './selectSimulatedPrinter';

const LOOK_EVERY_MS = 400;

/**
 * The first of each pair is compared with the printer's mood and sent to setMood, the second is
 * only its title. The buttons keep this order.
 */
const MOODS: [PrinterMood, string][] = [
  ['ready', 'Ready'],
  ['slow', 'Slow'],
  ['busy', 'Busy for a moment'],
  ['no-paper', 'Out of paper'],
  ['off', 'Switched off'],
  ['holds-line', 'Never hangs up'],
];

const SWITCHES: [ApplicationPreference, string][] = [
  [ApplicationPreference.PRINTER_AUTOMATIC, 'Print without asking'],
  [ApplicationPreference.PRINTER_DRAWER, 'Cash drawer'],
  [ApplicationPreference.PRINTER_TRANSACTION_RECEIPT, 'Card receipts'],
  [ApplicationPreference.PRINTER_ORDER_QR_COMPATIBILITY, 'Codes as pictures'],
  [ApplicationPreference.PRINTER_EMULATE_CENTER_ALIGNMENT, 'Center with spaces'],
];

/**
 * Fetched at each use, so importing the module does not touch the database yet.
 */
const store = () => DatabaseManager.getInstance();

/** The printers of the café with their paper, and what this device does with them. */
export function PrinterSection() {
  // Null stands both for not asked yet and for a failed request; either way the message below
  // replaces the whole section.
  const [printers, setPrinters] = useState<SimulatedPrinterState[] | null>(null);
  // Has to be the name of a printer in the list: the tabs appear only once the shown one is found.
  const [shown, setShown] = useState('Counter');
  const [selected, setSelected] = useState<string | null>(null);
  // Keyed by preference id. Until the settings are read an id is missing here, which shows as off.
  const [switches, setSwitches] = useState<Record<number, boolean>>({});

  const lookAtSettings = useCallback(async () => {
    setSelected((await getBluetoothDevice())?.name ?? null);
    // Preferences are stored as text, and only the exact word 'true' counts as on; a missing value
    // is off.
    const values = await Promise.all(SWITCHES.map(async ([id]) => [id, (await store().getPreference(id)) === 'true']));
    setSwitches(Object.fromEntries(values));
  }, []);
  useEffect(() => {
    // A failed look clears the list instead of leaving old paper on screen. The timer goes on, so
    // the section comes back by itself with the next look that succeeds.
    const look = () => cloudPrinters.state().then(setPrinters, () => setPrinters(null));
    look();
    lookAtSettings();
    const timer = setInterval(look, LOOK_EVERY_MS);
    // Without this the polling would outlive the section.
    return () => clearInterval(timer);
  }, [lookAtSettings]);

  const printer = printers?.find(({ name }) => name === shown);
  if (!printers || !printer)
    return <Text style={panel.text}>The printers cannot be reached: the local cloud does not answer.</Text>;

  const flip = async (id: ApplicationPreference) => {
    // Writes the opposite of what is shown, as text, and then reads all settings back, so the
    // switches show what is stored and not what was hoped for. A switch not read yet counts as off
    // and is therefore turned on.
    await store().setPreference(id, String(!switches[id]));
    await lookAtSettings();
  };
  const { name, size, mood, waiting, documents } = printer;
  // Slow, busy and holds-line still count as on and light green. An empty paper roll lights red,
  // and a printer switched off is grey, which the light checks first.
  const isOn = mood !== 'off' && mood !== 'no-paper';
  // Strips are keyed by document id, so a poll that brings the same documents keeps them mounted:
  // they do not slide in again, and a sheet held in the hand stays there.
  return (
    <>
      <View role="tablist" aria-label="Printers" style={panel.choices}>
        {printers.map(one => (
          <Choice
            key={one.name}
            role="tab"
            title={one.name}
            isChosen={one === printer}
            onPress={() => setShown(one.name)}
          />
        ))}
      </View>
      <View style={styles.roll}>
        <View style={styles.printer} testID="simulated-printer">
          <View
            style={[styles.light, { backgroundColor: mood === 'off' ? '#5b6170' : isOn ? '#3ddc84' : '#ff5d4d' }]}
          />
          <Text style={styles.label}>
            {name} · {size} characters{waiting ? ` · ${waiting} waiting` : ''}
          </Text>
          <View style={styles.slot} />
        </View>
        <View style={styles.papers}>
          {documents.length ? (
            documents.map(document => <PaperStrip key={document.id} document={document} size={size} />)
          ) : (
            <Text style={styles.hint}>Nothing printed yet</Text>
          )}
        </View>
      </View>
      {documents.length > 0 && (
        <Choice role="button" title="Tear off" onPress={() => cloudPrinters.clear(name).then(setPrinters)} />
      )}
      <View role="radiogroup" aria-label="The printer is" style={panel.choices}>
        {MOODS.map(([value, title]) => (
          <Choice
            key={value}
            role="radio"
            title={title}
            isChosen={mood === value}
            onPress={() => cloudPrinters.setMood(name, value).then(setPrinters)}
          />
        ))}
      </View>
      <Text style={panel.label}>Receipts of this device come out at: {selected ?? 'no printer'}</Text>
      {selected !== name && (
        <Choice
          role="button"
          title="Print receipts here"
          onPress={() => selectSimulatedPrinter(printer).then(lookAtSettings)}
        />
      )}
      <View style={panel.choices}>
        {SWITCHES.map(([id, title]) => (
          <Choice
            key={id}
            role="switch"
            title={title}
            state={switches[id] ? 'on' : 'off'}
            isChosen={switches[id]}
            onPress={() => flip(id)}
          />
        ))}
      </View>
    </>
  );
}

/**
 * The printer lies above the papers, which start 8 pixels higher than its lower edge, so a strip
 * seems to come out from under it. The roll is cut at 460 pixels and the papers scroll inside it.
 */
const styles = StyleSheet.create({
  roll: { maxHeight: 460, overflow: 'hidden' },
  printer: {
    zIndex: 1,
    gap: 8,
    padding: 12,
    paddingBottom: 10,
    borderRadius: 10,
    backgroundColor: '#12141a',
    boxShadow: '0 6px 14px rgba(0, 0, 0, 0.5)',
  },
  light: { position: 'absolute', top: 14, right: 14, width: 8, height: 8, borderRadius: 4 },
  label: { color: '#c9cedb', fontSize: 12, fontWeight: '600' },
  slot: { height: 5, borderRadius: 3, backgroundColor: '#000000' },
  papers: {
    flexShrink: 1,
    marginTop: -8,
    paddingHorizontal: 14,
    paddingBottom: 14,
    gap: 10,
    overflowY: 'auto',
  } as object,
  hint: { paddingTop: 26, paddingBottom: 12, textAlign: 'center', color: '#c9cedb', fontSize: 12, opacity: 0.7 },
});
