/*
 * Shows a section title and, when there is a handler, one button at the end of the row. The render
 * method decides whether the button appears, and renderAction how it looks: a link text if one is
 * given, otherwise an icon. The drawn height and the one from getSize come from the same function,
 * so they change together.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { withAppearance } from '../base/BaseComponent';
import { Touchable } from '../controls/Touchable';
import { RowComponent } from '../lists/RowComponent';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';
import styles, { getContainerHeight } from './SectionActionHeaderComponent.styles';

interface SectionActionHeaderProps {
  title: string;
  /** The action as an icon; without icon and link it adds an entry. */
  icon?: string;
  /** The action as a text. */
  link?: string;
  /** Without it the title stands alone. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The title of a section with its one action at the end. */
class SectionActionHeaderComponent extends RowComponent<SectionActionHeaderProps> {
  /**
   * A height set through the style prop is not reflected here.
   */
  getSize() {
    return getContainerHeight();
  }

  /**
   * Takes the handler as a parameter because render has already made sure that there is one.
   */
  renderAction(onPress: () => void) {
    // The icon also decides the spoken label: 'plus', which is the default, gives the word for
    // adding and the title, any other icon the word for editing. A link is its own label.
    const { title, icon = 'plus', link, testID } = this.props;
    return (
      <Touchable
        style={link ? this.styles.link_button : this.styles.icon_button}
        hitSlop={5}
        accessibilityLabel={link ?? `${icon === 'plus' ? texts.word_add : texts.word_edit}: ${title}`}
        onPress={onPress}
        testID={testID}
      >
        {link ? (
          <Text style={this.styles.link_text}>{link}</Text>
        ) : (
          <Icon name={icon} size={22} color={this.colors.textOnDark} />
        )}
      </Touchable>
    );
  }

  override render() {
    const { title, onPress, style } = this.props;
    return (
      <View style={[this.styles.container, style]}>
        <View style={this.styles.title_container}>
          <FitText style={this.styles.title_text} role="heading" aria-level={2}>
            {title}
          </FitText>
        </View>
        {onPress && this.renderAction(onPress)}
      </View>
    );
  }
}

export default withAppearance(SectionActionHeaderComponent, styles);
