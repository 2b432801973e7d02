import { AccessibilityInfo, type View } from 'react-native';

/** Devices need no more than the marks for their screen readers, which the views carry. */
export const setCovered = (_view: View | null, _covered: boolean) => {};
export const rememberFocus = () => (_left: View | null) => {};

export const moveFocusInto = (view: View | null) => {
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
};
