import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { Touchable } from '../controls/Touchable';
import AvatarComponent from '../parts/AvatarComponent';
import ChoiceMark from '../parts/ChoiceMark';
import { Icon } from '../parts/Icon';
import type { ResourceSource } from '../parts/ResourceResizeType';
import { heightOfRow, RowComponent } from './RowComponent';

export interface PersonRowProps {
  /** Of the person or business, so that a list tells its rows apart. */
  id?: number | string | null;
  name: string;
  /** A second line: how to reach them, what they do. */
  text?: string;
  picture?: ResourceSource;
  initials?: string;
  placeholderIcon?: string;
  /** The whole row, of which the picture takes two thirds. */
  height?: number;
  avatarSize?: number;
  /** One of several to choose from; undefined where there is no choice. */
  selected?: boolean;
  /** Any number of them may be chosen. */
  several?: boolean;
  onPress?: () => void;
  /** Stands at the end in place of the arrow: an amount, a badge, a button. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const HEIGHT = 72;

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  name_lite: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
  text_lite: { fontFamily: LitePalette.fontRegular, color: LitePalette.muted },
});

/** A user, customer or business, by picture and name. */
class PersonRow extends RowComponent<PersonRowProps> {
  getSize() {
    return this.props.height ?? HEIGHT;
  }

  override getKey() {
    const { id, name } = this.props;
    return String(id ?? name);
  }

  renderEnd() {
    const { selected, several, onPress, children } = this.props;
    if (children) return children;
    if (selected !== undefined) return <ChoiceMark chosen={selected} several={several} />;
    return onPress && <Icon name="chevron-right" color={this.colors.iconMuted} />;
  }

  override render() {
    const { name, text, picture, initials, placeholderIcon, avatarSize, selected, onPress, style, testID } = this.props;
    const lite = isLiteFocus();
    const look = [this.styles.container, { height: heightOfRow(this) }, style];
    const content = (
      <>
        <AvatarComponent
          size={avatarSize ?? Math.round(this.getSize() * 0.64)}
          source={picture}
          initials={initials}
          placeholderIcon={placeholderIcon}
        />
        <View style={this.styles.texts}>
          <Text style={[this.styles.name, lite && this.styles.name_lite]} numberOfLines={1}>
            {name}
          </Text>
          {!!text && (
            <Text style={[this.styles.text, lite && this.styles.text_lite]} numberOfLines={1}>
              {text}
            </Text>
          )}
        </View>
        {this.renderEnd()}
      </>
    );
    if (!onPress) {
      return (
        <View style={look} testID={testID}>
          {content}
        </View>
      );
    }
    return (
      <Touchable
        style={look}
        onPress={onPress}
        aria-pressed={selected}
        accessibilityLabel={text ? `${name}, ${text}` : name}
        testID={testID}
      >
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(PersonRow, styles);
