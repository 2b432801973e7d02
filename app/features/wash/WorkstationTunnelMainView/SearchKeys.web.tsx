import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { listenToTypedKeys } from '@/ui/controls/typedKeys';
import type { SearchKeysProps } from './SearchKeysProps';

/** Whoever types without touching anything first types into the search field. */
export function SearchKeys(props: SearchKeysProps) {
  const place = useRef<View>(null);
  const latest = useRef(props);
  latest.current = props;
  useEffect(() => {
    let typed = '';
    /** Fast fingers have pressed the next key by then. */
    const handOver = () => {
      const { value, onChangeText, onFocus } = latest.current;
      if (typed) onChangeText(value + typed);
      typed = '';
      onFocus();
    };
    return listenToTypedKeys(
      () => place.current,
      key => {
        // A space presses the button that has the focus.
        if (key.length > 1 || key === ' ') return;
        typed += key;
        if (typed === key) setTimeout(handOver);
      },
    );
  }, []);
  return <View ref={place} />;
}
