/*
 * Draws one way to pay as a radio button with icon and name, and reports a press together with its
 * choice. It keeps no state: whether it is chosen comes from the parent. Once chosen, the tile is
 * filled with a shade made from the choice's own colour, and icon and text change to the light
 * colour.
 */
import { Text } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import styles from './TenderTileComponent.styles';
import type { TenderChoice } from './tenderChoices';

interface TenderTileProps {
  choice: TenderChoice;
  /**
   * Decides both the colours and the checked state that is announced to screen readers, so the two
   * cannot differ.
   */
  isChosen: boolean;
  /** Icon and name stand side by side. */
  isExtended: boolean;
  onPress: (choice: TenderChoice) => void;
  testID: string;
}

/** One way to pay. */
class TenderTileComponent extends BasePureComponent<TenderTileProps> {
  /**
   * Hands back the very object it was given. The form compares choices by identity, so a copy
   * would never count as the chosen one.
   */
  handleOnPress = () => this.props.onPress(this.props.choice);

  override render() {
    const { choice, isChosen, isExtended, testID } = this.props;
    const { title, icon, color } = choice;
    // A name with a space can break, so "Gift card" may take two lines. A single word has nowhere
    // to break and stays on one.
    const lines = title.includes(' ') ? 2 : 1;
    // Either component gets the same styles and line count below; only the one-line case goes
    // through FitText.
    const Title = lines === 1 ? FitText : Text;
    return (
      <Touchable
        style={[
          this.styles.tile,
          isExtended ? this.styles.extended : this.styles.compact,
          isChosen && { backgroundColor: underWhite(color), borderColor: color },
        ]}
        onPress={this.handleOnPress}
        role="radio"
        aria-checked={isChosen}
        accessibilityLabel={title}
        testID={testID}
      >
        <Icon name={icon} size={isExtended ? 28 : 32} color={isChosen ? this.colors.textOnDark : color} />
        <Title
          style={[
            this.styles.title_text,
            isExtended ? this.styles.extended_text : this.styles.compact_text,
            isChosen && this.styles.chosen_text,
          ]}
          numberOfLines={lines}
        >
          {title}
        </Title>
      </Touchable>
    );
  }
}

export default withAppearance(TenderTileComponent, styles);
