/*
 * A checkbox beside a text with links in it. The box and the text are pressed separately, so
 * following a link does not tick the box. The tick is held by the parent: a press reports the
 * opposite value, and the mark changes once that comes back as a prop.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Icon } from '../parts/Icon';
import { LinkedText, type TextLink } from '../parts/LinkedText';
import { Touchable } from './Touchable';

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center' },
  container_top: { alignItems: 'flex-start' },
  check: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.primaryText },
  /** The first line stands beside the mark. */
  text_top: { marginTop: 9 },
});

interface ConsentCheckProps {
  value: boolean;
  /**
   * Gets the value wanted after the press, so true for an empty box.
   */
  onChange: (value: boolean) => void;
  /** It contains the titles of the links. */
  title: string;
  /**
   * Without links the title is passed on with an empty list.
   */
  links?: TextLink[];
  /**
   * If this is left out, pressing a link does nothing here.
   */
  onPressLink?: (link: TextLink) => void;
  /**
   * For titles of several lines. The box is 40 high and a line of text 22, so a top margin of (40
   * - 22) / 2 = 9 puts the first line level with the middle of the mark.
   */
  alignTop?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A box to tick for an agreement, beside what is agreed to. */
class ConsentCheckComponent extends BasePureComponent<ConsentCheckProps> {
  override render() {
    // The whole title also names the checkbox for a screen reader, since the text stands outside
    // of it.
    const { value, onChange, title, links = [], onPressLink, alignTop, style, testID } = this.props;
    return (
      <View style={[this.styles.container, alignTop && this.styles.container_top, style]}>
        <Touchable
          style={this.styles.check}
          role="checkbox"
          aria-checked={value}
          accessibilityLabel={title}
          onPress={() => onChange(!value)}
          testID={testID}
        >
          <Icon
            name={value ? 'checkbox-marked' : 'checkbox-blank-outline'}
            color={value ? this.colors.primaryAccent : this.colors.iconSecondary}
          />
        </Touchable>
        <LinkedText
          text={title}
          links={links}
          onPressLink={link => onPressLink?.(link)}
          style={[this.styles.text, alignTop && this.styles.text_top]}
        />
      </View>
    );
  }
}

export default withAppearance(ConsentCheckComponent, styles);
