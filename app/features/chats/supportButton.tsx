import { texts } from '@/foundation/texts/Localization';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import IconButton from '@/ui/controls/IconButton';

/** For the headers of screens on which people may get no further by themselves: `rightButton: supportButton(navigation)`. */
export const supportButton = (navigation: Navigation) => () => (
  <IconButton
    icon="face-agent"
    label={texts.word_support}
    onPress={() => navigate(navigation, Screens.SUPPORT_CHAT)}
    testID="support"
  />
);
