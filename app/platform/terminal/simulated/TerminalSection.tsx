/*
 * Shows the simulated terminal in the simulator's panel and lets its next behaviour be chosen. Two
 * sources feed it: the terminal's state, asked of the local cloud again and again, and the script,
 * read from local storage. Choices go to storage first and are then read back, while presses and
 * clearing go to the cloud and bring the new state with them. It draws the controls only where the
 * device has a terminal and the cloud has answered.
 */
import { useEffect, useState } from 'react';
import { Text } from 'react-native';
import { ChoiceGroup } from '@/platform/simulator/ChoiceGroup';
import { styles as panel } from '@/platform/simulator/styles';
import { cloudTerminal } from './cloudTerminal';
import { readScript, writeScript } from './keptScript';
import { LedgerRoll } from './LedgerRoll';
import type { TerminalScript, TerminalState } from './script';
import { simulatedModule } from './simulatedModule';
import { TerminalFace } from './TerminalFace';

const LOOK_EVERY_MS = 400;

/**
 * Ties each field of the script to its own values: a field without an entry, or a value that its
 * field does not know, fails to compile. A value that is merely left out of a list does not.
 */
type Options = { [Field in keyof TerminalScript]: [title: string, values: [TerminalScript[Field], string][]] };

const OPTIONS: Options = {
  answer: [
    'Next answer',
    [
      ['00', 'Approve'],
      ['by-hand', 'Wait for me'],
      ['declined', 'Decline'],
      ['partial', 'Approve half'],
      ['nothing', 'Empty answer'],
      ['throws', 'Connection lost'],
      ['silent', 'Never answer'],
      ['late', 'Answer too late'],
      ['10', 'Code 10'],
      ['0', 'Code 0'],
      ['000', 'Code 000'],
    ],
  ],
  charges: [
    'If the answer is lost, the card',
    [
      [true, 'was charged'],
      [false, 'was not'],
    ],
  ],
  cancel: [
    'Cancelling from the app',
    [
      ['obeyed', 'works'],
      ['too-late', 'comes too late'],
    ],
  ],
  history: [
    'Its history',
    [
      ['honest', 'is honest'],
      ['hasty', 'answers during a sale, without it'],
      ['unfiltered', 'ignores the reference'],
      ['anonymous', 'forgets references'],
      ['settled', 'says all is settled'],
      ['nothing', 'answers nothing'],
      ['failing', 'fails'],
    ],
  ],
  service: [
    'After the next start of the app, it is ready',
    [
      ['ready', 'at once'],
      ['late', 'in 20 s'],
      ['never', 'never'],
    ],
  ],
};

/** The card terminal of the simulated device: what it shows, what it will say next, and what it has taken. */
export function TerminalSection() {
  const [script, setScript] = useState(readScript);
  const [state, setState] = useState<TerminalState | null>(null);
  // Reduced to a boolean because `simulatedModule` builds a new object at each call; as a
  // dependency of the effect, that object would restart the polling at every render.
  const isThere = simulatedModule() !== null;

  useEffect(() => {
    if (!isThere) return;
    const look = () => {
      cloudTerminal.state().then(setState, () => setState(null));
      // Read again at each look since an operation puts `answer` and `charges` back to their
      // defaults when it takes the script, and the choices shown must follow.
      setScript(readScript());
    };
    look();
    const timer = setInterval(look, LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, [isThere]);

  // The returns stand below the hooks, which must run in the same order at every render.
  if (!isThere)
    return <Text style={panel.text}>This device has no card terminal. Choose one that has, under “Device”.</Text>;
  if (!state) return <Text style={panel.text}>The terminal cannot be reached: the local cloud does not answer.</Text>;

  const choose = (changes: Partial<TerminalScript>) => {
    writeScript(changes);
    setScript(readScript());
  };
  const choices = (field: keyof TerminalScript) => {
    const [title, values] = OPTIONS[field];
    return (
      <ChoiceGroup<unknown>
        key={field}
        title={title}
        values={values}
        chosen={script[field]}
        onChoose={value => choose({ [field]: value })}
      />
    );
  };
  // A failed press or clearing is passed over here; the next look finds out whether the cloud
  // still answers.
  return (
    <>
      <TerminalFace state={state} onPress={key => cloudTerminal.press(key).then(setState, () => {})} />
      {choices('answer')}
      <LedgerRoll state={state} onClear={() => cloudTerminal.clear().then(setState, () => {})} />
      {(['charges', 'cancel', 'history', 'service'] as const).map(choices)}
    </>
  );
}
