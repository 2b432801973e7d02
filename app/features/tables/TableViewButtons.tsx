/*
 * Provides two controls for looking at tables: one picks a zoom level from a sheet, the other
 * switches between list and plan. Both are controlled: they draw the `value` they are given,
 * report a press through `onPress`, and change their look once the parent passes the new value
 * back. The constants double as types, so a level or mode is checked at compile time, and
 * `isZoomLevel` does the same for values of unknown origin at run time.
 */
import React from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { formatPercent } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { table } from '@/foundation/texts/table';
import type { OneOf } from '@/models/Model';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(table);

/** In percent. */
export const FloorPlanZoomLevel = { FULL: 100, THREE_QUARTERS: 75, HALF: 50, QUARTER: 25, TENTH: 10 } as const;
/**
 * Shares its name with the constant, so one import serves as both the value and the union 100 | 75
 * | 50 | 25 | 10.
 */
export type FloorPlanZoomLevel = OneOf<typeof FloorPlanZoomLevel>;

/**
 * Narrows an unknown value to a level. The comparison is strict: 75 passes, while 60 and the
 * string "75" don't.
 */
export const isZoomLevel = (value: unknown): value is FloorPlanZoomLevel =>
  Object.values(FloorPlanZoomLevel).some(level => level === value);

export const TableInlineDiagramMode = { NORMAL: 'normal', DIAGRAM: 'diagram' } as const;
export type TableInlineDiagramMode = OneOf<typeof TableInlineDiagramMode>;
/**
 * Whether the names of the modes stand beside their icons (`LARGE`) or the icons stand alone
 * (`SMALL`).
 */
export const TableInlineDiagramModeButtonMode = { SMALL: 'small', LARGE: 'large' } as const;
type ButtonMode = OneOf<typeof TableInlineDiagramModeButtonMode>;

/**
 * `Value` ties `value` and `onPress` together, so a button can't report something of another kind
 * than it shows.
 */
interface ButtonProps<Value> {
  mode: ButtonMode;
  value: Value;
  onPress: (value: Value) => void;
  style?: StyleProp<ViewStyle>;
  /**
   * Also the stem for the ids of inner parts, which get none when it is left out.
   */
  testID?: string;
}

const styles = (colors: Palette) => ({
  zoom: {
    height: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingLeft: 12,
    paddingRight: 8,
    backgroundColor: colors.primaryAccent,
    borderRadius: 16,
  },
  zoom_text: { fontFamily: FontFamily.medium, fontSize: 14, color: colors.textOnDark },
  modes: { flexDirection: 'row', padding: 2, backgroundColor: colors.primaryContent, borderRadius: 8 },
  mode: { height: 32, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 12, borderRadius: 6 },
  mode_chosen: { backgroundColor: colors.secondaryContent, boxShadow: '0 1px 3px rgba(15, 23, 42, 0.2)' },
  mode_text: { fontFamily: FontFamily.medium, fontSize: 14, color: colors.secondaryText },
  mode_chosen_text: { color: colors.primaryText },
});

class ZoomButton extends BasePureComponent<ButtonProps<FloorPlanZoomLevel>> {
  /**
   * The sheet is opened through this ref rather than through state, so a press doesn't render the
   * button again.
   */
  private levels = React.createRef<InstanceType<typeof ActionSheet>>();

  /**
   * Builds the actions at each press, so the mark sits on the level that is current then.
   * `Object.values` returns a fresh array, which `sort` may reorder without touching the constant.
   * The comparator is needed because the default order compares text, where "100" comes before
   * "25"; here the result is 100, 75, 50, 25, 10.
   */
  private handleOnPress = () =>
    this.levels.current?.present({
      title: texts.table_zoom,
      actions: Object.values(FloorPlanZoomLevel)
        .sort((one, other) => other - one)
        .map(level => ({
          title: formatPercent(level),
          selected: level === this.props.value,
          // Reads the prop when the level is picked, so a handler that was replaced while the
          // sheet stood open is still the right one.
          onPress: () => this.props.onPress(level),
        })),
    });

  override render() {
    const { value, style, testID } = this.props;
    // The sheet is a sibling of the button, not a child, so presses inside it don't belong to the
    // button.
    return (
      <>
        <Touchable
          style={[this.styles.zoom, style]}
          accessibilityLabel={`${texts.table_zoom}: ${formatPercent(value)}`}
          hitSlop={6}
          onPress={this.handleOnPress}
          testID={testID}
        >
          <Text style={this.styles.zoom_text}>{formatPercent(value)}</Text>
          <Icon name="chevron-down" size={20} color={this.colors.textOnDark} />
        </Touchable>
        <ActionSheet ref={this.levels} testID={testID && `${testID}-level`} />
      </>
    );
  }
}

class ModeButton extends BasePureComponent<ButtonProps<TableInlineDiagramMode>> {
  /**
   * Draws one half of the switch. The name reaches screen readers through the label in both sizes,
   * even where just the icon is visible. Pressing the half that is already chosen reports its
   * value again, so `onPress` should tolerate a repeat.
   */
  private renderMode(icon: string, name: string, value: TableInlineDiagramMode) {
    const { mode, onPress, testID } = this.props;
    const isChosen = this.props.value === value;
    return (
      <Touchable
        style={[this.styles.mode, isChosen && this.styles.mode_chosen]}
        role="radio"
        aria-checked={isChosen}
        accessibilityLabel={name}
        hitSlop={6}
        onPress={() => onPress(value)}
        testID={testID && `${testID}-${value}`}
      >
        <Icon name={icon} size={20} color={isChosen ? this.colors.secondaryAccent : this.colors.iconSecondary} />
        {mode === TableInlineDiagramModeButtonMode.LARGE && (
          <Text style={[this.styles.mode_text, isChosen && this.styles.mode_chosen_text]}>{name}</Text>
        )}
      </Touchable>
    );
  }

  /**
   * The group role belongs with the `radio` role of its two halves: together they tell assistive
   * technology that one choice excludes the other.
   */
  override render() {
    return (
      <View style={[this.styles.modes, this.props.style]} role="radiogroup">
        {this.renderMode('format-list-bulleted', texts.table_as_list, TableInlineDiagramMode.NORMAL)}
        {this.renderMode('floor-plan', texts.table_as_plan, TableInlineDiagramMode.DIAGRAM)}
      </View>
    );
  }
}

/** How large the plan is drawn. */
export const FloorPlanZoomLevelButton = withAppearance(ZoomButton, styles);
/** Whether tables stand in a list or on their plan. */
export const TableInlineDiagramModeButton = withAppearance(ModeButton, styles);
