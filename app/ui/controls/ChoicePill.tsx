/*
 * A small button that names the current choice and opens a sheet with the choices, or hands the
 * press to the parent. It keeps no choice of its own: the parent passes value, learns of another
 * through onChange and renders again with it.
 */
import React from 'react';
import { Text } from 'react-native';
import type { Palette } from '@/foundation/palette';
import ActionSheet from '../archetypes/ActionSheet';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Icon } from '../parts/Icon';
import { Touchable } from './Touchable';

interface PillChoice {
  /**
   * Compared by ===, both for the title on the button and for the mark in the sheet.
   */
  value: unknown;
  title: string;
  icon?: string;
}

interface ChoicePillProps {
  /** What is chosen here. */
  label: string;
  choices: readonly PillChoice[];
  value: unknown;
  /**
   * Has no effect when onPress is given, since the sheet is then not opened from here.
   */
  onChange?: (value: any) => void;
  /** Where they are too many for a sheet, opens whatever they are chosen in. */
  onPress?: () => void;
  testID: string;
}

const styles = (colors: Palette) => ({
  container: {
    height: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingLeft: 12,
    paddingRight: 6,
    backgroundColor: colors.primaryContent,
    borderRadius: 16,
  },
  text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryAccent },
});

/** One of several ways to look at a page, small beside its other tools. The others stand in a sheet. */
class ChoicePill extends BaseComponent<ChoicePillProps> {
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();

  /**
   * Builds the actions at the moment of the press, from the props as they are then.
   */
  private handleOnPress = () => {
    const { label, choices, value: chosen, onChange } = this.props;
    this.sheet.current?.present({
      title: label,
      actions: choices.map(({ value, title, icon }) => ({
        title,
        icon,
        selected: value === chosen,
        // Called for the choice already in force too, so onChange may receive an unchanged value.
        onPress: () => onChange?.(value),
      })),
    });
  };

  override render() {
    // The sheet is the default for onPress, so a handler from the parent takes its place entirely.
    const { label, choices, value: chosen, onPress = this.handleOnPress, testID } = this.props;
    // A value that is not among the choices leaves the button with its arrow alone.
    const title = choices.find(({ value }) => value === chosen)?.title ?? '';
    return (
      <>
        <Touchable
          style={this.styles.container}
          hitSlop={6}
          accessibilityLabel={`${label}: ${title}`}
          onPress={onPress}
          testID={testID}
        >
          <Text style={this.styles.text} numberOfLines={1}>
            {title}
          </Text>
          <Icon name="chevron-down" size={20} color={this.colors.secondaryAccent} />
        </Touchable>
        <ActionSheet ref={this.sheet} testID={`${testID}-sheet`} />
      </>
    );
  }
}

export default withAppearance(ChoicePill, styles);
