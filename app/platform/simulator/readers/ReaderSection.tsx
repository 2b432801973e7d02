/*
 * Lets a tester choose which card readers are near and how the next card ends. Each choice is
 * first written to where the simulated readers look it up, then to the component's state, so that
 * the radios follow; no reload is needed. A web profile gets a hint instead of the choices.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { device } from '@/platform/device';
import { readScript, writeScript } from '@/platform/terminal/simulated/keptScript';
import type { TerminalScript } from '@/platform/terminal/simulated/script';
import { ChoiceGroup } from '../ChoiceGroup';
import { styles as panel } from '../styles';
import { type NearReaders, readNearReaders, writeNearReaders } from './kept';

/**
 * The mapped type asks for an entry for each field of `NearReaders`, with values out of that
 * field's own union, so a reader added there does not compile until it is offered here.
 */
const OPTIONS: { [Field in keyof NearReaders]: [title: string, values: [NearReaders[Field], string][]] } = {
  azul: [
    'Azul terminal on a USB cable',
    [
      ['plugged-in', 'Plugged in'],
      ['unplugged', 'Pulled out'],
    ],
  ],
  magtek: [
    'MagTek reader',
    [
      ['near', 'Near, with another one'],
      ['by-cable', 'On a cable'],
      ['two', 'Two on cables'],
      ['away', 'Away'],
    ],
  ],
};

type Answer = TerminalScript['answer'];
/**
 * The first of each pair goes into the script, the second onto the radio.
 */
const ANSWERS: [Answer, string][] = [
  ['00', 'Approve'],
  ['declined', 'Decline'],
  ['nothing', 'Get lost'],
  ['silent', 'Never come'],
];

/** Card readers beside the simulated device, and what becomes of the next card. */
export function ReaderSection() {
  const [readers, setReaders] = useState(readNearReaders);
  const [answer, setAnswer] = useState(readScript().answer);
  // This return stands after both `useState` calls, since React needs the same hooks in the same
  // order at each render, whatever the platform.
  if (device.profile().platform === 'web')
    return <Text style={panel.text}>A browser reaches no card readers. Choose a device under “Device”.</Text>;
  // `Object.keys` is typed as plain strings, hence the cast. The groups appear in the order of
  // `OPTIONS`.
  const choices = (Object.keys(OPTIONS) as (keyof NearReaders)[]).map(field => {
    const [title, values] = OPTIONS[field];
    return (
      <ChoiceGroup<string>
        key={field}
        title={title}
        values={values}
        chosen={readers[field]}
        onChoose={value => {
          // Only the changed field is passed, as the writer merges it into what is kept; reading
          // back then gives the state the merged whole.
          writeNearReaders({ [field]: value });
          setReaders(readNearReaders());
        }}
      />
    );
  });
  return (
    <>
      {choices}
      <ChoiceGroup<Answer>
        title="Its next answer will"
        values={ANSWERS}
        chosen={answer}
        onChoose={next => {
          // Only the answer is passed here, unlike the whole script that `readScript` returns.
          writeScript({ answer: next });
          setAnswer(next);
        }}
      />
    </>
  );
}
