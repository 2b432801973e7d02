import { Text } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from './Touchable';

interface PillButtonProps {
  title: string;
  /** What it is done with, for those who cannot see the row. */
  label?: string;
  onPress: () => void;
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: {
    minWidth: 92,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    backgroundColor: colors.primaryContent,
    borderRadius: 20,
  },
  text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.secondaryAccent },
});

/** The next step with a record, at the end of its row on a tablet held sideways. */
class PillButton extends BasePureComponent<PillButtonProps> {
  override render() {
    const { title, label, onPress, testID } = this.props;
    return (
      <Touchable
        style={this.styles.container}
        hitSlop={2}
        accessibilityLabel={label ? `${title}: ${label}` : title}
        onPress={onPress}
        testID={testID}
      >
        <Text style={this.styles.text} numberOfLines={1}>
          {title}
        </Text>
      </Touchable>
    );
  }
}

export default withAppearance(PillButton, styles);
