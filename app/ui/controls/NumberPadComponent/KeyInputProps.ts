import type { Ref } from 'react';
import type { TextInputProps } from 'react-native';

/** A field that nobody sees: it raises the soft keyboard and tells each key, "Backspace" among them. */
export interface KeyInputProps extends Pick<TextInputProps, 'textContentType' | 'autoComplete' | 'testID'> {
  ref: Ref<{ focus(): void }>;
  numeric: boolean;
  onKey: (key: string) => void;
}
