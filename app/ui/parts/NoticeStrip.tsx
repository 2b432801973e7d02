import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from '../controls/Touchable';
import { Icon } from './Icon';

const styles = (colors: Palette) => ({
  container: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 24,
    paddingVertical: 8,
    backgroundColor: colors.primaryContent,
  },
  text: { flexShrink: 1, fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
});

interface NoticeStripProps {
  icon: string;
  /** Where it is no warning. */
  iconColor?: string;
  text: string;
  onPress?: () => void;
  testID?: string;
}

/** One line over or under a list, about the list itself: for as long as it holds. */
class NoticeStrip extends BasePureComponent<NoticeStripProps> {
  override render() {
    const { icon, iconColor = this.colors.aux03, text, onPress, testID } = this.props;
    const content = (
      <>
        <Icon name={icon} color={iconColor} />
        <Text style={this.styles.text}>{text}</Text>
      </>
    );
    if (!onPress)
      return (
        <View style={this.styles.container} role="status" testID={testID}>
          {content}
        </View>
      );
    return (
      <Touchable style={this.styles.container} onPress={onPress} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(NoticeStrip, styles);
