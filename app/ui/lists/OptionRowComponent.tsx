/*
 * Draws one row: an optional icon, a title with an optional sign, a subtitle and a chevron. The
 * render method settles the outer look and picks a pressable or a plain container, and
 * renderContent fills both alike. The announced size and the fixed height come from the same
 * function, so they agree.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { withAppearance } from '../base/BaseComponent';
import { Touchable } from '../controls/Touchable';
import { Icon, type IconType } from '../parts/Icon';
import styles, { getContainerHeight } from './OptionRowComponent.styles';
import { RowComponent } from './RowComponent';

interface OptionRowProps {
  title: string;
  subtitle?: string;
  icon?: string;
  iconType?: IconType;
  /** A small sign beside the title, and what it says. */
  sign?: { icon: string; label: string };
  /**
   * Without it the row is a plain view with no chevron.
   */
  onPress?: () => void;
  /** One of several side by side with what they open: the chosen one is marked, none leads away. */
  selectable?: boolean;
  selected?: boolean;
  /** Exactly as high as the row announces, for lists. */
  fixedHeight?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A line of settings or options that opens something. */
class OptionRowComponent extends RowComponent<OptionRowProps> {
  /**
   * Does not look at the props: the drawn row is held to this height only with fixedHeight, and
   * otherwise grows with its text from a minimum of 60.
   */
  getSize() {
    return getContainerHeight();
  }

  renderContent() {
    const { title, subtitle, icon, iconType, sign, onPress, selectable, selected, fixedHeight } = this.props;
    // Only a selectable row that is not selected gets the quieter colour; rows that lead somewhere
    // keep the accent.
    const accent = selected || !selectable ? this.colors.secondaryAccent : this.colors.iconSecondary;
    return (
      <>
        {icon && (
          <View style={this.styles.icon_container}>
            <Icon name={icon} type={iconType} color={accent} />
          </View>
        )}
        <View style={this.styles.text_container}>
          <View style={this.styles.title_line}>
            <Text
              style={[
                this.styles.title_text,
                fixedHeight && this.styles.name_text,
                selected && this.styles.title_selected_text,
              ]}
              numberOfLines={fixedHeight ? 1 : undefined}
            >
              {title}
            </Text>
            {sign && (
              <View role="img" aria-label={sign.label}>
                <Icon name={sign.icon} size={16} color={this.colors.iconMuted} />
              </View>
            )}
          </View>
          {!!subtitle && (
            <Text style={this.styles.subtitle_text} numberOfLines={fixedHeight ? 2 : undefined}>
              {subtitle}
            </Text>
          )}
        </View>
        {onPress && !selectable && <Icon name="chevron-right" color={this.colors.iconMuted} />}
      </>
    );
  }

  override render() {
    const { onPress, selectable, selected, fixedHeight, style, testID } = this.props;
    // Later entries win, so the caller's style comes last and can override the height or the
    // selected colours.
    const look = [
      this.styles.container,
      this.inPanel && this.theme.mh24,
      selectable && this.styles.selectable_container,
      selected && this.styles.selected_container,
      fixedHeight && [{ height: getContainerHeight() }, !selectable && this.theme.ph24],
      style,
    ];
    // Selected and selectable still shape the look here, but aria-current is set only on the
    // pressable form.
    if (!onPress) {
      return (
        <View style={look} testID={testID}>
          {this.renderContent()}
        </View>
      );
    }
    return (
      <Touchable style={look} onPress={onPress} aria-current={selected ? 'page' : undefined} testID={testID}>
        {this.renderContent()}
      </Touchable>
    );
  }
}

export default withAppearance(OptionRowComponent, styles);
