/*
 * Shows the number of unread messages of the current organization as a small badge, and nothing at
 * all when there are none. It loads once when it is mounted and again at each change of the
 * broadcasts. Each load asks for the whole list and counts it on the device, so the state holds a
 * number and no messages.
 */
import { Text, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneMessages } from '@/foundation/texts/orvanes/orvaneMessages';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { OrvaneBroadcastManager } from './managers/OrvaneBroadcastManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';

const texts = textsOf(orvaneMessages);

/**
 * Height and least width are the same and the radius is half of it: one digit sits in a circle,
 * and a longer number stretches it into a pill.
 */
const SIZE = 18;

const styles = (colors: Palette) => ({
  container: {
    position: 'absolute',
    top: -2,
    right: -4,
    minWidth: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    backgroundColor: colors.crimson,
    borderRadius: SIZE / 2,
  },
  text: { fontFamily: FontFamily.bold, fontSize: 12, color: colors.textOnDark },
});

/** How many messages wait for her, on the tab that leads there. */
class UnreadBadge extends ManagedComponent<object, { count: number }> {
  override state = { count: 0 };

  override componentDidMount() {
    // Listens before the first load, so that a change that comes while the list is on its way is
    // not missed.
    this.listen('ORVANE_BROADCAST_CHANGED', this.loadData);
    this.loadData();
  }

  loadData = async () => {
    // Changes may come faster than answers. A load that a later one has overtaken must not write
    // its older count over the newer one.
    const isNewest = this.turn('loadData');
    const organizationId = OrvaneOrganizationManager.getInstance().getCurrentOrganizationId();
    try {
      const broadcasts = await OrvaneBroadcastManager.getInstance().list(organizationId);
      if (isNewest()) this.setState({ count: broadcasts.filter(({ isUnread }) => isUnread).length });
    } catch (failure) {
      // The number stands until the next change.
      error('UnreadBadge/loadData', failure);
    }
  };

  override render() {
    const { count } = this.state;
    // Zero is also the state before the first answer, so the badge stays away until something
    // unread is known.
    if (!count) return null;
    return (
      <View style={this.styles.container} role="img" aria-label={`${texts.orvane_message_unread}: ${count}`}>
        <Text style={this.styles.text}>{count}</Text>
      </View>
    );
  }
}

export default withAppearance(UnreadBadge, styles);
