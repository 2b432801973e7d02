import { TextInput } from 'react-native';
import type { KeyInputProps } from './KeyInputProps';

export const KeyInput = ({ ref, numeric, onKey, ...field }: KeyInputProps) => (
  <TextInput
    {...field}
    ref={ref as never}
    style={{ width: 0, height: 0 }}
    keyboardType={numeric ? 'numeric' : 'default'}
    autoCapitalize="characters"
    autoCorrect={false}
    autoFocus
    showSoftInputOnFocus
    submitBehavior="submit"
    onKeyPress={({ nativeEvent }) => onKey(nativeEvent.key)}
  />
);
