import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { TextInput } from 'react-native';
import type { SearchKeysProps } from './SearchKeysProps';

const LOOK_MS = 500;

/**
 * Whoever types without touching anything first types into the search field. Devices give keys only to a field that has
 * the focus: this one takes it while no other wants it, and raises no keyboard on the screen.
 */
export function SearchKeys({ onFocus, ...field }: SearchKeysProps) {
  const input = useRef<TextInput>(null);
  const isInFront = useIsFocused();
  useEffect(() => {
    if (!isInFront) return input.current?.blur();
    const look = () => TextInput.State.currentlyFocusedInput() ?? input.current?.focus();
    const timer = setInterval(look, LOOK_MS);
    return () => clearInterval(timer);
  }, [isInFront]);
  return (
    <TextInput
      {...field}
      ref={input}
      style={{ width: 0, height: 0 }}
      autoCapitalize="none"
      autoCorrect={false}
      showSoftInputOnFocus={false}
      submitBehavior="submit"
      importantForAccessibility="no-hide-descendants"
      accessibilityElementsHidden
    />
  );
}
