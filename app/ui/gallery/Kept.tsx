import { type ReactNode, useState } from 'react';

/** Keeps the value of a control that leaves this to its screen. */
export function Kept<Value>(props: {
  initial: Value;
  children: (value: Value, keep: (value: Value) => void) => ReactNode;
}) {
  const [value, setValue] = useState(props.initial);
  return props.children(value, setValue);
}
