/*
 * Polls the simulated equipment twice a second and draws the tunnel's mood, the car before the
 * camera and the list of washes. A choice goes to the equipment as a request whose answer is the
 * whole new state, so polling and choosing both end in the same state variable. A failed request
 * empties that variable, which shows the message instead of the controls until a later poll
 * succeeds.
 */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import { ChoiceGroup } from '../ChoiceGroup';
import { styles } from '../styles';
import { cars, equipment, type TunnelMood, type WashEquipment } from './equipment';

const LOOK_EVERY_MS = 500;

const MOODS: [TunnelMood, string][] = [
  ['ready', 'Ready'],
  ['mute', 'Washes without a word'],
  ['refuses', 'Refuses'],
  ['off', 'Switched off'],
];

/** The tunnel of the demo car wash, and what stands before the camera at its entrance. */
export function WashSection() {
  // Null stands both for no answer yet and for a failed request.
  const [state, setState] = useState<WashEquipment | null>(null);
  useEffect(() => {
    const look = () => equipment.state().then(setState, () => setState(null));
    look();
    // The timer runs on while the message is shown, so the section recovers without being mounted
    // again.
    const timer = setInterval(look, LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, []);
  if (!state) return <Text style={styles.text}>The simulated car wash cannot be reached.</Text>;
  const { tunnel, camera } = state;
  // The mark on a choice moves when the answer arrives, not at the touch, since the chosen values
  // are read from the state.
  const change = (answer: Promise<WashEquipment>) => answer.then(setState, () => setState(null));
  return (
    <>
      <Text style={styles.text}>Tunnel at {tunnel.reference}, first output 0, 8 outputs</Text>
      <ChoiceGroup
        title="The tunnel"
        values={MOODS}
        chosen={tunnel.mood}
        onChoose={mood => change(equipment.setMood(mood))}
      />
      <ChoiceGroup<string | null>
        title="Before the camera"
        values={[[null, 'Nothing'], ...cars.map((car): [string, string] => [car.licensePlate, describe(car)])]}
        chosen={camera.car?.licensePlate ?? null}
        onChoose={plate => change(equipment.setCar(cars.find(({ licensePlate }) => licensePlate === plate) ?? null))}
      />
      <View>
        <Text style={styles.label}>Washes, newest first, by the outputs switched on</Text>
        {tunnel.washes.map(({ id, outputs }) => (
          <Text key={id} style={styles.text}>
            {id}: {outputs.join(', ') || 'all off'}
          </Text>
        ))}
      </View>
    </>
  );
}

const describe = ({ color, brand, model, licensePlate }: (typeof cars)[number]) =>
  `${color} ${brand} ${model}, ${licensePlate}`;
