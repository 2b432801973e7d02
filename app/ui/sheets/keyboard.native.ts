/*
 * Turns the keyboard events of devices into one number, told once at the start if the keyboard is
 * up already and again with each showing or hiding.
 */
import { Dimensions, Keyboard, type KeyboardEvent, Platform } from 'react-native';

/** Tells how much of the window's lower end the soft keyboard covers. Returns how to stop. */
export const watchKeyboard = (tell: (covered: number) => void) => {
  const isIos = Platform.OS === 'ios';
  const measure = (event: KeyboardEvent) => {
    if (isIos) Keyboard.scheduleLayoutAnimation(event);
    // In a window 800 high, a keyboard whose top is at 500 covers 300; one at or below the lower
    // edge covers 0.
    tell(Math.max(0, Dimensions.get('window').height - event.endCoordinates.screenY));
  };
  const shown = Keyboard.metrics();
  if (shown) tell(Math.max(0, Dimensions.get('window').height - shown.screenY));
  // Android has no events from before the keyboard moves.
  const subscriptions = [
    Keyboard.addListener(isIos ? 'keyboardWillShow' : 'keyboardDidShow', measure),
    Keyboard.addListener(isIos ? 'keyboardWillHide' : 'keyboardDidHide', event => {
      if (isIos) Keyboard.scheduleLayoutAnimation(event);
      tell(0);
    }),
  ];
  return () => {
    for (const subscription of subscriptions) subscription.remove();
  };
};
