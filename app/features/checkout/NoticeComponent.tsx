/*
 * Draws a notice about a payment: a mark, a title, an optional figure and detail, room for more
 * content, and buttons underneath. It keeps no state, so the caller moves it from waiting to a
 * result by passing other props. Whether an icon is given decides between a still mark and a
 * spinner.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, Text, View } from 'react-native';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { Icon } from '@/ui/parts/Icon';
import styles from './NoticeComponent.styles';

export interface NoticeAction {
  title: string;
  onPress: () => void;
  /** Not what most people want now. */
  isQuiet?: boolean;
  /**
   * Also serves as the React key of the button, so it must be unique among the actions of one
   * notice.
   */
  testID: string;
}

interface NoticeProps {
  /**
   * Text that is formatted already. It shrinks to stay on one line, and a missing or empty one
   * leaves no gap.
   */
  figure?: string;
  /** Without one, something is going on. */
  icon?: string;
  /**
   * Colours the icon only; the spinner keeps the accent colour.
   */
  color?: string;
  title: string;
  detail?: string;
  /**
   * Stands below the detail, inside the part whose changes a screen reader announces.
   */
  children?: ReactNode;
  /** The first is the main one. */
  actions: readonly NoticeAction[];
  testID: string;
}

/** What happens with a payment now, or how it ended, and what can be done about it. */
class NoticeComponent extends BaseComponent<NoticeProps> {
  /**
   * Only the first button can be filled, and isQuiet takes that from it too. Two actions without
   * the flag give one filled and one inverse button; with it on the first, both are inverse.
   */
  override render() {
    const { figure, icon, color, title, detail, children, actions, testID } = this.props;
    return (
      <View style={this.styles.container} testID={testID}>
        <View style={this.styles.body} aria-live="polite">
          <View style={this.styles.mark}>
            {icon ? (
              <Icon name={icon} size={64} color={color} />
            ) : (
              <ActivityIndicator size="large" color={this.colors.primaryAccent} />
            )}
          </View>
          <Text style={this.styles.title_text} accessibilityRole="header">
            {title}
          </Text>
          {!!figure && (
            <Text style={this.styles.figure_text} numberOfLines={1} adjustsFontSizeToFit>
              {figure}
            </Text>
          )}
          {!!detail && <Text style={this.styles.detail_text}>{detail}</Text>}
          {children}
        </View>
        {actions.map(({ title: text, onPress, isQuiet, testID: id }, place) => (
          <ButtonComponent
            key={id}
            title={text}
            onPress={onPress}
            inverse={isQuiet || place > 0}
            style={this.styles.button}
            buttonStyle={this.styles.button_surface}
            testID={id}
          />
        ))}
      </View>
    );
  }
}

export default withAppearance(NoticeComponent, styles);
