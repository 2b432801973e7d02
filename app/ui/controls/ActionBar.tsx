import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import BottomBar from '../parts/BottomBar';
import ButtonComponent, { type ButtonProps } from './ButtonComponent';

export type Act = Pick<ButtonProps, 'title' | 'onPress' | 'disabled' | 'loading' | 'buttonStyle' | 'testID'>;

interface ActionBarProps {
  /** Names the next step. */
  main: Act;
  /** The one other way on. */
  other?: Act;
}

const styles = () => ({
  buttons: { flexDirection: 'row', gap: 12 },
  main: { flex: 2 },
  other: { flex: 1 },
});

/** The next step of forms, and the one other way on. */
class ActionBar extends BasePureComponent<ActionBarProps> {
  override render() {
    const { main, other } = this.props;
    return (
      <BottomBar style={this.styles.buttons}>
        {other && <ButtonComponent {...other} inverse style={this.styles.other} />}
        <ButtonComponent {...main} style={this.styles.main} />
      </BottomBar>
    );
  }
}

export default withAppearance(ActionBar, styles);
