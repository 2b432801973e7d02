/*
 * Draws an icon button that opens the messages screen, or nothing where canOpen says that this
 * screen cannot be opened. Callers can thus place it without checking first, but must not count on
 * it taking up room.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { settings } from '@/foundation/texts/settings';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import IconButton from '@/ui/controls/IconButton';

const texts = textsOf(settings);

/** Leads to what shops have written. */
export const MessagesButton = ({ navigation, testID }: { navigation: Navigation; testID: string }) =>
  canOpen(Screens.MESSAGES_MANAGER) ? (
    <IconButton
      icon="message-text-outline"
      label={texts.settings_messages}
      onPress={() => navigate(navigation, Screens.MESSAGES_MANAGER)}
      testID={testID}
    />
  ) : null;
