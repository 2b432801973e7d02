import { Text } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { warningColor } from '../base/theme';
import { Touchable } from '../controls/Touchable';
import ChoiceMark from '../parts/ChoiceMark';
import { Icon } from '../parts/Icon';
import styles, { getContainerHeight } from './ChoiceRowComponent.styles';
import { RowComponent } from './RowComponent';

export interface ChoiceRowProps {
  title: string;
  icon?: string;
  selected?: boolean;
  /** Any number of them may be chosen. */
  several?: boolean;
  /** One has to be chosen, and none may be yet. */
  radio?: boolean;
  destructive?: boolean;
  onPress: () => void;
  testID?: string;
}

/** One line of a sheet that offers actions or values. */
class ChoiceRowComponent extends RowComponent<ChoiceRowProps> {
  getSize() {
    return getContainerHeight();
  }

  override render() {
    const { title, icon, selected, several, radio, destructive, onPress, testID } = this.props;
    const { secondaryAccent } = this.colors;
    return (
      <Touchable
        style={[this.styles.container, selected && this.styles.selected_container]}
        onPress={onPress}
        aria-pressed={selected}
        testID={testID}
      >
        {icon && <Icon name={icon} color={destructive ? warningColor(this.colors) : secondaryAccent} />}
        <Text
          style={[
            this.styles.title_text,
            selected && this.styles.selected_text,
            destructive && this.styles.destructive_text,
          ]}
          numberOfLines={2}
        >
          {title}
        </Text>
        {several || radio ? (
          <ChoiceMark chosen={!!selected} several={several} />
        ) : (
          selected && <Icon name="check" color={secondaryAccent} />
        )}
      </Touchable>
    );
  }
}

export default withAppearance(ChoiceRowComponent, styles);
