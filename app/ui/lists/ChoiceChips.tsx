import type { StyleProp, ViewStyle } from 'react-native';
import { HorizontalStrip } from './HorizontalStrip';
import StatusScrollableComponent from './StatusScrollableComponent';

export interface Choice<Value> {
  value: Value;
  text: string;
  /** Of the mark before the text, for states that have a colour. */
  color?: string;
}

interface ChoiceChipsProps<Value> {
  /** "All" comes first. */
  choices: readonly Choice<Value>[];
  value: Value;
  onChange: (value: Value) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const BAR = { height: 52 };
const CONTENT = { paddingLeft: 24, paddingRight: 16 };

/** The bar of chips that filters a list by one of several values. */
export const ChoiceChips = <Value,>({ choices, value, onChange, style, testID }: ChoiceChipsProps<Value>) => (
  <HorizontalStrip
    selected={choices.findIndex(choice => choice.value === value)}
    style={[BAR, style]}
    contentStyle={CONTENT}
  >
    {choices.map(choice => (
      <StatusScrollableComponent
        key={choice.text}
        text={choice.text}
        mark={choice.color}
        selected={choice.value === value}
        onPress={() => onChange(choice.value)}
        testID={testID && `${testID}-${choice.value ?? 'all'}`}
      />
    ))}
  </HorizontalStrip>
);
