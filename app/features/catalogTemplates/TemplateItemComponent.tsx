/*
 * Draws one row for a template item: its picture, its name, a line of detail, and at the end
 * whatever the caller puts there. The props decide how it behaves: with `onPress` it can be
 * touched, and with `selected` it shows a mark as well. It keeps no state of its own, so whoever
 * holds the list also holds the choice.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { UserLanguage } from '@/models/accounts/UserDetail';
import type { TemplateItem } from '@/models/catalog/TemplateItem';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import TintedPicture from '@/ui/parts/TintedPicture';

interface TemplateRowProps {
  item: TemplateItem;
  language: UserLanguage | null;
  color?: string;
  /**
   * Gets the item itself, so that one handler can serve all rows of a list.
   */
  onPress?: (item: TemplateItem) => void;
  /** One of several to choose from; undefined where there is no choice. */
  selected?: boolean;
  /** Said beneath its name, in place of how long it takes. */
  text?: string;
  /** Stands at the end in place of the mark. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * The row is drawn at this height and getSize reports the same, so both have to come from here.
 */
const HEIGHT = 72;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  picture: { width: 48, height: 48, borderRadius: 8 },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  subtitle: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** Something that businesses of a trade sell. */
class TemplateItemComponent extends RowComponent<TemplateRowProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { item, language, color, onPress, selected, text, children, style, testID } = this.props;
    const { secondaryAccent, iconMuted } = this.colors;
    const name = item.getName(language);
    // A given `text` wins, even an empty one, as ?? gives way only to null and undefined.
    // Otherwise duration and reference are joined, and one that is zero or missing is dropped
    // along with its dot: duration 0 and the reference 'Classic' give just 'Classic'. Without any
    // detail the name may take two lines.
    const detail =
      text ?? [item.duration && item.getDuration(), item.getReference(language)].filter(Boolean).join(' · ');
    const content = (
      <>
        <TintedPicture name={name} source={item.getImage()} color={color} style={this.styles.picture} />
        <View style={this.styles.texts}>
          <Text style={this.styles.title} numberOfLines={detail ? 1 : 2}>
            {name}
          </Text>
          {!!detail && (
            <Text style={this.styles.subtitle} numberOfLines={1}>
              {detail}
            </Text>
          )}
        </View>
        {children}
        {selected !== undefined && (
          <Icon
            name={selected ? 'check-circle' : 'circle-outline'}
            size={26}
            color={selected ? secondaryAccent : iconMuted}
          />
        )}
      </>
    );
    // The price row takes this path: its amount field comes as a child and so does not lie inside
    // something that can be touched itself.
    if (!onPress) return <View style={[this.styles.container, style]}>{content}</View>;
    return (
      <Touchable
        style={[this.styles.container, style]}
        onPress={() => onPress(item)}
        {...(selected !== undefined && { role: 'checkbox', 'aria-checked': selected })}
        accessibilityLabel={name}
        testID={testID}
      >
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(TemplateItemComponent, styles);
