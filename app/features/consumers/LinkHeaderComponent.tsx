/*
 * Draws a header row with a title on the left and an underlined link on the right. The row has one
 * fixed height, which getSize also reports, and the title takes whatever width the link leaves.
 * Pressing the link calls onPress; the title itself does not react.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { FitText } from '@/ui/parts/FitText';

interface LinkHeaderProps {
  title: string;
  /** What can be done with all below. */
  link: string;
  onPress: () => void;
  testID?: string;
}

const HEIGHT = 64;

/**
 * Both texts hang from the bottom edge. The link's box is 40 high for easier pressing and sits 6
 * up, so its middle is at 6 + 20 = 26, close to that of the title, which starts 16 up.
 */
const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'flex-end', gap: 16, paddingHorizontal: 24 },
  title: {
    flex: 1,
    marginBottom: 16,
    fontFamily: FontFamily.special_bold,
    fontSize: 16,
    color: colors.secondaryAccent,
  },
  link: { height: 40, justifyContent: 'center', marginBottom: 6 },
  link_text: {
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.secondaryAccent,
    textDecorationLine: 'underline',
  },
});

/** Opens a part of a list, with a way on beside its title. */
class LinkHeaderComponent extends RowComponent<LinkHeaderProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { title, link, onPress, testID } = this.props;
    return (
      <View style={this.styles.container}>
        <FitText style={this.styles.title} accessibilityRole="header">
          {title}
        </FitText>
        <Touchable style={this.styles.link} onPress={onPress} testID={testID}>
          <Text style={this.styles.link_text}>{link}</Text>
        </Touchable>
      </View>
    );
  }
}

export default withAppearance(LinkHeaderComponent, styles);
