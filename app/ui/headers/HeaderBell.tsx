/*
 * Draws the bell and, above zero, a badge with the sum of the stored counts. Storage is the source
 * of the number: the MESSAGE_COUNT event only prompts another reading, so mounting and later
 * changes take the same path through loadCount into state.
 */
import { type TextStyle, View, type ViewStyle } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { textsOf } from '@/foundation/texts/Localization';
import { notificationTitle } from '@/foundation/texts/notifications/notificationTitle';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from '../controls/Touchable';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';

const texts = textsOf(notificationTitle);

const styles = (colors: Palette) => ({
  container: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' } as ViewStyle,
  badge: {
    position: 'absolute',
    top: 0,
    left: -4,
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 11,
  } as ViewStyle,
  badge_text: {
    marginHorizontal: 2,
    fontFamily: FontFamily.regular,
    fontSize: 12,
    color: colors.textOnDark,
  } as TextStyle,
});

/** The stored counts are one number for each kind of message. */
const sumCounts = (stored: string | null): number =>
  Object.values(JSON.parse(stored || '{}') as Record<string, number>).reduce((sum, count) => sum + Number(count), 0);

/** The way to the notifications, with the number of unread ones. */
class HeaderBell extends BasePureComponent<{ onPress: () => void; testID?: string }, { count: number }> {
  override state = { count: 0 };
  private subscription?: { unsubscribe(): void };

  override componentDidMount() {
    // Subscribed before the first reading, because loadCount sets state only while a subscription
    // exists. A change during that reading also prompts a new one.
    this.subscription = EventManager.getInstance().subscribeEvent(EventType.MESSAGE_COUNT, this.loadCount);
    this.loadCount();
  }

  override componentWillUnmount() {
    this.subscription?.unsubscribe();
    // Cleared as well as ended, since its absence tells a reading still under way that the bell is
    // gone.
    this.subscription = undefined;
  }

  /**
   * An arrow function, so that it keeps its this when handed over as the listener. It catches its
   * own failures, so callers need not wait for it.
   */
  loadCount = async () => {
    try {
      // Nothing stored is read as an empty object and gives 0, while counts of 2 and 3 give 5.
      // Number also accepts a count stored as text. Malformed JSON throws and ends in the catch
      // below.
      const count = sumCounts(
        await DatabaseManager.getInstance().getPreference(ApplicationPreference.NOTIFICATIONS_COUNTER),
      );
      if (this.subscription) this.setState({ count });
    } catch (failure) {
      // The count shown before stays as it was.
      error('HeaderComponent/loadCount', failure);
    }
  };

  override render() {
    // The badge shows 99 as it is and 100 as "99+", while the accessibility label gives the full
    // number. At 0 the label is the title alone.
    const { count } = this.state;
    const { onPress, testID } = this.props;
    return (
      <Touchable
        style={this.styles.container}
        accessibilityLabel={count ? `${texts.notifications_title}: ${count}` : texts.notifications_title}
        onPress={onPress}
        testID={testID}
      >
        <Icon name="bell-outline" size={24} color={this.colors.primaryText} />
        {count > 0 && (
          <View style={this.styles.badge}>
            <FitText style={this.styles.badge_text}>{count > 99 ? '99+' : count}</FitText>
          </View>
        )}
      </Touchable>
    );
  }
}

export default withAppearance(HeaderBell, styles);
