import { useRef } from 'react';
import { TextInput } from 'react-native';
import type { KeyInputProps } from './KeyInputProps';
import { keysBetween, REST } from './keysBetween';

/** Tells it from fields whose text people see and correct: a scanner's code must not reach it at all. */
const mark = { dataSet: { keypad: '' } } as object;

export const KeyInput = ({ ref, numeric, onKey, ...field }: KeyInputProps) => {
  const text = useRef(REST);
  return (
    <TextInput
      {...field}
      {...mark}
      ref={ref as never}
      style={{ width: 1, height: 1, opacity: 0 }}
      inputMode={numeric ? 'numeric' : 'text'}
      autoCapitalize="characters"
      autoCorrect={false}
      autoFocus
      defaultValue={REST}
      onChange={({ target }) => {
        const input = target as unknown as HTMLInputElement;
        for (const key of keysBetween(text.current, input.value)) onKey(key);
        if (!input.value) input.value = REST;
        text.current = input.value;
      }}
    />
  );
};
