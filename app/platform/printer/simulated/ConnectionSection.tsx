/*
 * Shows one group of choices for each setting of the simulated radio and cable. A choice goes to
 * the stored connections, which the simulated Bluetooth and USB modules read again whenever they
 * are used, so it takes effect without a restart. The component's own state only serves to draw
 * the current choice.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { device } from '@/platform/device';
import { ChoiceGroup } from '@/platform/simulator/ChoiceGroup';
import { styles as panel } from '@/platform/simulator/styles';
import { type Connections, readConnections, writeConnections } from './connections';

/**
 * Ties the values to their field: a field without a row, or a value that belongs to another field,
 * does not compile.
 */
type Options = { [Field in keyof Connections]: [title: string, values: [Connections[Field], string][]] };

const OPTIONS: Options = {
  radio: [
    'Bluetooth',
    [
      ['on', 'Radio on'],
      ['slow', 'Radio slow'],
      ['off', 'Radio off'],
      ['no-scan', 'Radio cannot scan'],
    ],
  ],
  permission: [
    'The person allows it',
    [
      ['granted', 'Already'],
      ['granted-when-asked', 'When asked'],
      ['refused', 'Never'],
    ],
  ],
  pairing: [
    'Pairing is',
    [
      ['accepted', 'Accepted'],
      ['refused', 'Refused'],
    ],
  ],
  cable: [
    'USB cable',
    [
      ['plugged-in', 'Plugged in'],
      ['refused', 'Access refused'],
      ['unplugged', 'Pulled out'],
    ],
  ],
};

/** How this device gets on with printers near it that have no address on the network. */
export function ConnectionSection() {
  // Stands before the early return below, because hooks must run in the same order at each render.
  const [connections, setConnections] = useState(readConnections);
  if (device.profile().platform === 'web')
    return (
      <Text style={panel.text}>A browser reaches printers by the network only. Choose a device under “Device”.</Text>
    );
  return (Object.keys(OPTIONS) as (keyof Connections)[]).map(field => {
    const [title, values] = OPTIONS[field];
    return (
      <ChoiceGroup<string>
        key={field}
        title={title}
        values={values}
        chosen={connections[field]}
        onChoose={value => {
          // Only this field is passed on; the others keep their stored values. Reading back then
          // shows what was really stored.
          writeConnections({ [field]: value });
          setConnections(readConnections());
        }}
      />
    );
  });
}
