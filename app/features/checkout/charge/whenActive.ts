import { AppState } from 'react-native';

/** The terminal's own screen is still closing when it has answered. */
const PAUSE_MS = 150;

/** Runs it once the application is in front again: what opens behind the terminal's screen is lost. */
export function whenActive(run: () => void) {
  const begin = () => setTimeout(run, PAUSE_MS);
  if (AppState.currentState === 'active') {
    begin();
    return;
  }
  const subscription = AppState.addEventListener('change', state => {
    if (state !== 'active') return;
    subscription.remove();
    begin();
  });
}
