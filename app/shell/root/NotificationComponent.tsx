/*
 * Shows one message at a time as a card that slides in from above, stays a while and slides out
 * again. `present` is called from outside through a ref, puts the message into the state and
 * starts both the slide and the timer. The timer or a tap leads to `hide`, which clears the state
 * only after the card is out of sight. Both take a turn under the same name, so that what an
 * earlier message left pending cannot touch a later one.
 */
import { Animated, Easing, Text, View } from 'react-native';
import type { Message } from '@/models/notifications/Message';
import { motion } from '@/platform/motion';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import type { Navigation } from '../navigation/navigate';
import { openMessage } from '../navigation/openMessage';
import styles from './NotificationComponent.styles';

interface NoticeProps {
  navigation: { readonly current: Navigation };
}

/**
 * Inside a container 120 high, a card moved by -150 ends at least 30 above the window's edge.
 */
const AWAY = -150;
const SHOWN_MS = 6000;

/** Brings a message down over the screens, where the device itself shows none. */
class NotificationComponent extends ManagedComponent<NoticeProps, { notice: Message | null }> {
  override state = { notice: null as Message | null };
  private place = new Animated.Value(AWAY);

  /** A newer one takes the place of the one shown, for its own full time. */
  present(notice: Message) {
    // Taken before `move`, since a new animation of the same value stops the running one and calls
    // its `done`. A `hide` in progress must find its turn over by then, or it would clear the new
    // notice.
    const current = this.turn('present');
    this.setState({ notice });
    this.move(0);
    // The time counts from the start of the 250 ms slide, so the card rests for about 5750 ms.
    this.later(SHOWN_MS, () => current() && this.hide());
  }

  private hide() {
    const current = this.turn('present');
    // The notice stays in the state during the slide; cleared earlier, the card would vanish at
    // once.
    this.move(AWAY, () => current() && this.setState({ notice: null }));
  }

  private move(toValue: number, done?: () => void) {
    Animated.timing(this.place, {
      toValue,
      duration: 250,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: motion.hasOwnThread,
    }).start(done);
  }

  handleOnPress = () => {
    // Read before hiding, so the message to open is the one that was tapped.
    const { notice } = this.state;
    this.hide();
    if (notice) openMessage(this.props.navigation.current, notice);
  };

  override render() {
    const { notice } = this.state;
    if (!notice) return null;
    return (
      <View style={this.styles.container} pointerEvents="box-none">
        <BottomSheetSafeAreaMarginComponent type="top" />
        <Animated.View style={{ transform: [{ translateY: this.place }] }}>
          <Touchable style={this.styles.card} onPress={this.handleOnPress} testID="notification">
            <Icon name="bell-outline" color={this.colors.textOnDark} />
            <View style={this.styles.texts} role="alert">
              <Text style={this.styles.title_text} numberOfLines={1}>
                {notice.title}
              </Text>
              <Text style={this.styles.message_text} numberOfLines={2}>
                {notice.content}
              </Text>
            </View>
          </Touchable>
        </Animated.View>
      </View>
    );
  }
}

export default withAppearance(NotificationComponent, styles);
