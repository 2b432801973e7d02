/*
 * Shows the signed-in person as an avatar that can be pressed, with the name or a sign for
 * changing the person beside it where they apply. User and focus are read from the session at each
 * render and not kept in state, so a change there shows only when something renders the avatar
 * again: its parent, or the image event it listens to while mounted. What a press does is left to
 * the owner, which can ask the exported isPinFocus and so decide by the same rule as the icon.
 */
import { Dimensions, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { texts } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { device } from '@/platform/device';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from '../controls/Touchable';
import AvatarComponent from '../parts/AvatarComponent';
import { Icon } from '../parts/Icon';
import { ResourceResizeType } from '../parts/ResourceResizeType';

/**
 * The pill's radius of 17.5 is half the avatar's size of 35, so its ends follow the round picture.
 * Change the two together.
 */
const styles = (colors: Palette) => ({
  container: { height: 44, flexDirection: 'row', alignItems: 'center' } as ViewStyle,
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 17.5,
  } as ViewStyle,
  name_text: {
    maxWidth: 200,
    marginLeft: 8,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.primaryText,
  } as TextStyle,
});

/** True while a PIN opens and ends the sessions of this device. */
export const isPinFocus = (focus = session().getApplicationFocus()) =>
  focus === ApplicationFocus.POS || focus === ApplicationFocus.OPERATION;

/** Who is signed in. On a till it offers the change to the next person. */
class HeaderAvatar extends BaseComponent<{ onPress: () => void; style?: ViewStyle; testID?: string }> {
  private readonly tablet = device.profile().tablet;
  private subscription?: { unsubscribe(): void };

  override componentDidMount() {
    // The picture is in neither props nor state, so React has to be told to render again.
    this.subscription = EventManager.getInstance().subscribeEvent(EventType.USER_IMAGE_CHANGED, () =>
      this.forceUpdate(),
    );
  }

  override componentWillUnmount() {
    this.subscription?.unsubscribe();
  }

  override render() {
    const { onPress, style, testID } = this.props;
    const user = session().getUser();
    // Missing parts are dropped before joining, so a first name alone gets no trailing space. With
    // no user the name is empty, and the accessibility label falls back to the general word.
    const name = [user?.firstName, user?.lastName].filter(Boolean).join(' ');
    const { width, height } = Dimensions.get('window');
    // Only a tablet held sideways has room for the name: 1024 by 768 shows it, 768 by 1024 does
    // not.
    const roomy = this.tablet && width > height;
    // Either condition draws the pill. The extra padding on the right is for a name that ends it;
    // with a PIN the icon comes last and brings its own margin.
    const pin = isPinFocus();
    return (
      <Touchable
        style={[this.styles.container, style]}
        activeOpacity={0.8}
        accessibilityLabel={name || texts.word_user}
        onPress={onPress}
        testID={testID}
      >
        <View
          style={
            pin || roomy ? [this.styles.pill, this.theme.elevation5, !pin && { paddingRight: 12 }] : { marginRight: 8 }
          }
        >
          <AvatarComponent
            size={35}
            source={user?.resourceUrl}
            initials={getInitialsFromName(user?.firstName, user?.lastName)}
            resourceSizeType={ResourceResizeType.SMALL}
          />
          {roomy && (
            <Text style={this.styles.name_text} numberOfLines={1}>
              {name}
            </Text>
          )}
          {pin && (
            <Icon
              name="swap-horizontal"
              size={22}
              color={this.colors.primaryText}
              style={this.theme.mh8 as TextStyle}
            />
          )}
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(HeaderAvatar, styles);
