import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { Icon } from '../parts/Icon';
import { Touchable } from './Touchable';

interface StepButtonProps {
  step: 1 | -1;
  /** Says what there will be more or less of. */
  label: string;
  onPress: () => void;
  testID: string;
}

const styles = (colors: Palette) => ({
  container: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
});

/** One more or one less, beside a number that is counted. */
class StepButton extends BasePureComponent<StepButtonProps> {
  override render() {
    const { step, label, onPress, testID } = this.props;
    return (
      <Touchable style={this.styles.container} onPress={onPress} accessibilityLabel={label} testID={testID}>
        <Icon name={step > 0 ? 'plus' : 'minus'} color={this.colors.secondaryAccent} />
      </Touchable>
    );
  }
}

export default withAppearance(StepButton, styles);
