/*
 * Draws one action of a chat as a coloured, pressable block with an icon above a short title. It
 * keeps no state: what it shows and does comes from its props, and the colours of icon and title
 * from the palette.
 */
import { Text } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

interface ChatActionButtonProps {
  title: string;
  /** Whose chat it is, for those who cannot see the row. */
  name?: string;
  /**
   * Passed to `Icon` as its name.
   */
  icon: string;
  /** Of its ground. */
  color: string;
  /**
   * The width alone; the height fills the parent, which therefore needs a height of its own.
   */
  size: number;
  onPress: () => void;
  testID: string;
}

/**
 * Icon and title use the colour meant for dark grounds, whatever `color` is given, so that ground
 * should be dark enough to read them.
 */
const styles = (colors: Palette) => ({
  container: { height: '100%', alignItems: 'center', justifyContent: 'center', gap: 4, paddingHorizontal: 2 },
  title_text: { fontFamily: FontFamily.regular, fontSize: 12, color: colors.textOnDark },
});

/** What can be done with a chat, beside its row. */
class ChatActionButtonComponent extends BasePureComponent<ChatActionButtonProps> {
  override render() {
    const { title, name, icon, color, size, onPress, testID } = this.props;
    // The label joins action and chat, as in "Delete: Team", since the same title recurs beside
    // each row. Without a name the title stands alone.
    return (
      <Touchable
        style={[this.styles.container, { width: size, backgroundColor: color }]}
        activeOpacity={0.7}
        accessibilityLabel={name ? `${title}: ${name}` : title}
        onPress={onPress}
        testID={testID}
      >
        <Icon name={icon} size={19} color={this.colors.textOnDark} />
        <Text style={this.styles.title_text} numberOfLines={1}>
          {title}
        </Text>
      </Touchable>
    );
  }
}

export default withAppearance(ChatActionButtonComponent, styles);
