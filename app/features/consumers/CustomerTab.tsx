/*
 * Gives the pages of the tab bar a common header without a way back, with a button to the
 * messages. A page that adds buttons of its own calls super.buttons to keep this one.
 */
import type { ReactNode } from 'react';
import { textsOf } from '@/foundation/texts/Localization';
import { settings } from '@/foundation/texts/settings';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { Overview } from '@/ui/archetypes/Overview';
import IconButton from '@/ui/controls/IconButton';

const texts = textsOf(settings);

/** A page on a customer's tab bar. Its header leads to what shops have written. */
export abstract class CustomerTab<Data> extends Overview<Data> {
  protected override hasWayBack() {
    return false;
  }
  protected override header() {
    return { buttons: true };
  }
  protected override buttons(): ReactNode {
    // Without that screen there is no button, rather than one that leads nowhere.
    if (!canOpen(Screens.MESSAGES_MANAGER)) return null;
    // The testID grows out of about, so a page named "explore" gets "explore-control-1" here.
    return (
      <IconButton
        icon="message-text-outline"
        label={texts.settings_messages}
        onPress={() => navigate(this.props.navigation, Screens.MESSAGES_MANAGER)}
        testID={`${this.about().testID}-control-1`}
      />
    );
  }
}
