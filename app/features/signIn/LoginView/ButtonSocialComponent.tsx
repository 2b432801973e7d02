/*
 * Draws a row with the icon and the title of one identity provider, and reports that provider when
 * it is pressed. The look is chosen from `loginProvider` alone; the parent decides through
 * `onPress` whether the row can be pressed at all.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { login } from '@/foundation/texts/login';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import { LoginProvider } from '../LoginProvider';

const texts = textsOf(login);

export const getContainerHeight = () => 50;

/**
 * A function of the palette, handed to `withAppearance` below; the component reads the result as
 * `this.styles`.
 */
const styles = (colors: Palette) => ({
  container: {
    height: getContainerHeight(),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  title_text: {
    width: 220,
    marginLeft: 12,
    fontFamily: FontFamily.regular,
    fontSize: 16,
    color: colors.secondaryText,
    textAlign: 'center',
  },
});

interface ButtonSocialProps {
  loginProvider: LoginProvider;
  /**
   * Gets the provider back, so that one handler can serve several buttons.
   */
  onPress?: (provider: LoginProvider) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Leads to one identity provider. */
class ButtonSocialComponent extends BasePureComponent<ButtonSocialProps> {
  getAttributes() {
    const { facebook, google, primaryText } = this.colors;
    switch (this.props.loginProvider) {
      case LoginProvider.FACEBOOK:
        return { icon: 'facebook', color: facebook, title: texts.login_facebook };
      case LoginProvider.GOOGLE:
        return { icon: 'google', color: google, title: texts.login_google };
      // Catches every value that is not Facebook or Google. A provider added to `LoginProvider`
      // needs its own case here, or its button will look like Apple's.
      default:
        return { icon: 'apple', color: primaryText, title: texts.login_apple };
    }
  }

  override render() {
    const { loginProvider, onPress, style, testID } = this.props;
    const { icon, color, title } = this.getAttributes();
    const content = (
      <>
        <Icon name={icon} size={24} color={color} />
        <Text style={this.styles.title_text}>{title}</Text>
      </>
    );
    // The style of the parent comes last, so its values win over those of the container.
    const look = [this.styles.container, style];
    // Without a handler the same content stands in a plain view, which does not react to touch.
    if (!onPress) {
      return (
        <View style={look} testID={testID}>
          {content}
        </View>
      );
    }
    // The wrapper passes on the provider and nothing else. LoginView's handler takes a held
    // credential as its second argument, and a touch event must not end up there.
    return (
      <Touchable style={look} onPress={() => onPress(loginProvider)} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(ButtonSocialComponent, styles);
