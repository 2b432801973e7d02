import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { Icon } from './Icon';

interface ChoiceMarkProps {
  chosen: boolean;
  /** Any number may be chosen, not one in place of another. */
  several?: boolean;
  size?: number;
}

/** Whether something is chosen: a square where several may be, a circle where it is one. */
class ChoiceMark extends BasePureComponent<ChoiceMarkProps> {
  override render() {
    const { chosen, several, size } = this.props;
    const [on, off] = several ? ['checkbox-marked', 'checkbox-blank-outline'] : ['check-circle', 'circle-outline'];
    const { secondaryAccent, iconMuted } = this.colors;
    return <Icon name={chosen ? on : off} size={size} color={chosen ? secondaryAccent : iconMuted} />;
  }
}

export default withAppearance(ChoiceMark);
