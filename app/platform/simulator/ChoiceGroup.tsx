/*
 * Renders a titled set of radio choices and keeps no selection itself: the caller passes the
 * chosen value and is handed the pressed one. Values are compared with `===`, and names serve as
 * keys, so they must differ within a group.
 */
import { Text, View } from 'react-native';
import { Choice } from './Choice';
import { styles } from './styles';

interface Props<Value> {
  title: string;
  values: [value: Value, name: string][];
  chosen: Value;
  onChoose(value: Value): void;
}

/** One of several ways in which a simulated device behaves. */
export const ChoiceGroup = <Value,>({ title, values, chosen, onChoose }: Props<Value>) => (
  <View role="radiogroup" aria-label={title}>
    <Text style={styles.label}>{title}</Text>
    <View style={styles.choices}>
      {values.map(([value, name]) => (
        <Choice key={name} role="radio" title={name} isChosen={chosen === value} onPress={() => onChoose(value)} />
      ))}
    </View>
  </View>
);
