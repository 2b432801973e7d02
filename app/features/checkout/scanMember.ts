import { resolveCustomersFromPlatformCard } from '@/features/customers/platformCards';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Customer } from '@/models/customers/Customer';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';

const MODE = CodeVerifierMode.MEMBER_CARD_VERIFIER;

/**
 * Opens the page that reads a member’s card. What comes back, once that page has been left, answers whose card it was: null
 * where none was read, and more than one customer where one person is written down several times.
 */
export function scanMember(navigation: Navigation): () => Promise<Customer[] | null> {
  let found: Promise<Customer[]> | null = null;
  const scans = EventManager.getInstance().subscribeEvent(
    EventType.CODE_VERIFIER_CHANGED,
    ({ platformCard, mode = MODE }) => {
      if (platformCard && mode === MODE) found = resolveCustomersFromPlatformCard(platformCard);
    },
  );
  navigate(navigation, Screens.CODE_VERIFIER, { mode: MODE });
  return async () => {
    scans.unsubscribe();
    return found;
  };
}
