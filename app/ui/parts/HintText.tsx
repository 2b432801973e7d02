import { Text } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';

const styles = (colors: Palette) => ({
  text: { fontFamily: FontFamily.regular, fontSize: 14, lineHeight: 20, color: colors.secondaryText },
});

/** Says below some fields what follows from them, however long that is. */
class HintText extends BasePureComponent<{ text: string }> {
  override render() {
    return <Text style={this.styles.text}>{this.props.text}</Text>;
  }
}

export default withAppearance(HintText, styles);
