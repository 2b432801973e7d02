/*
 * Draws a full-height sheet with one control for each filter field that the host passes in, and
 * answers with the filters that are on. Raw input lives in the component's state under the name of
 * its field: controls write it through `set`, hosts through `apply`. The `values` getter derives
 * the cleaned record from that state, and the count, the clear button and the search button read
 * the getter. Pressing search hands the record to the inherited `answer`, which closes the sheet
 * before it calls the host back. Closing leaves the state alone, so the next opening shows the
 * same input while the component stays mounted.
 */
import type { ReactNode } from 'react';
import { type KeyboardTypeOptions, ScrollView, Text, View } from 'react-native';
import { shopDays } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { isLiteFocus, LitePalette, liteCaption } from '../base/LitePalette';
import { theme } from '../base/theme';
import ActionBar from '../controls/ActionBar';
import { DateRange, type Range } from '../controls/DateRange';
import TextInputComponent from '../controls/TextInputComponent';
import { Toggle } from '../controls/Toggle';
import { Touchable } from '../controls/Touchable';
import type { Choice } from '../lists/ChoiceChips';
import { Icon } from '../parts/Icon';
import { AnswerSheet } from './AnswerSheet';

const texts = textsOf(page);

/**
 * The name is the state key, the React key and part of the test identifier at once, so two fields
 * of one sheet must not share it.
 */
interface FieldBase {
  /** Under which the answer carries its value. */
  name: string;
  /**
   * A text field shows this only as its placeholder, and not at all when it brings a placeholder
   * of its own.
   */
  label: string;
}
/**
 * The kind also settles what is stored while the filter is on: a string, an array of choice
 * values, true, a range, or whatever `pick` hands back.
 */
export type FilterField = FieldBase &
  (
    | { kind: 'text'; keyboardType?: KeyboardTypeOptions; placeholder?: string }
    /** Any number of them. */
    | { kind: 'choices'; choices: readonly Choice<string>[] }
    | { kind: 'switch' }
    /** Whole days of the shop, while its switch is on. */
    | { kind: 'dates'; minDate?: Date; maxDate?: Date }
    /** Chosen elsewhere, as in a picker: `pick` is handed how to give the answer. */
    | { kind: 'pick'; text: (value: any) => string; pick: (choose: (value: unknown) => void) => void }
  );

/** What is filtered by; a filter that is off has no entry. */
export type FilterValues = Record<string, any>;

interface FilterSheetProps {
  /**
   * Also decides what is answered: a stored value whose name has no field here stays in the state
   * but is left out of `values`.
   */
  fields: FilterField[];
  testID?: string;
}

/**
 * Blank strings and empty arrays are off, and so are null and undefined. Everything else is on,
 * even false and 0, so a control has to switch off by storing undefined rather than false.
 */
const isOn = (value: unknown) =>
  Array.isArray(value) ? value.length > 0 : typeof value === 'string' ? !!value.trim() : value != null;

/**
 * The `_on` entries hold only what differs and are laid over their base entry: a chosen chip's
 * text takes a new font and colour but keeps size 15.
 */
const styles = (colors: Palette) => ({
  container: { flex: 1 },
  head: { ...theme(colors).tablet_center, flexDirection: 'row', alignItems: 'center', height: 44, paddingLeft: 24 },
  title_text: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText },
  clear: { height: 44, justifyContent: 'center', paddingHorizontal: 24 },
  clear_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryAccent },
  content: { ...theme(colors).tablet_center, gap: 16, paddingHorizontal: 24, paddingTop: 8, paddingBottom: 24 },
  label_row: { flexDirection: 'row', alignItems: 'center', minHeight: 32 },
  label_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 8 },
  chip: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 8,
  },
  chip_on: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.optionSelectedBorder },
  chip_lite_on: { backgroundColor: LitePalette.selected, borderColor: LitePalette.selectedBorder },
  chip_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  chip_on_text: { fontFamily: FontFamily.medium, color: colors.primaryText },
  mark: { width: 10, height: 10, borderRadius: 5 },
  off: { opacity: 0.45, pointerEvents: 'none' },
  pick: {
    minHeight: 45,
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: 8,
    paddingLeft: 16,
    paddingRight: 8,
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  pick_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
});

/**
 * Combines filters over a list. Its host names the fields; what was typed and chosen stays while it is closed, and is
 * handed over with the search.
 */
class FilterSheet extends AnswerSheet<FilterSheetProps, void, FilterValues, { values: FilterValues }> {
  override state = { values: {} as FilterValues };

  /** The filters that are on. */
  get values(): FilterValues {
    const { values } = this.state;
    // Trims strings only here, so that spaces stay in the input while somebody types. With fields
    // a, b and c, the state { a: ' tea ', b: [], c: true } gives { a: 'tea', c: true }.
    return Object.fromEntries(
      this.props.fields
        .filter(({ name }) => isOn(values[name]))
        .map(({ name }) => [name, typeof values[name] === 'string' ? values[name].trim() : values[name]]),
    );
  }
  /**
   * Counts filters, not choices: three chips chosen in one field count as one.
   */
  get count() {
    return Object.keys(this.values).length;
  }

  /** Shows filters that come from elsewhere. */
  apply(values: FilterValues) {
    // Replaces the whole record, so a filter that is missing from the new one goes off.
    this.setState({ values });
  }
  reset = () => this.apply({});

  private set(name: string, value: unknown) {
    // Builds on the latest state instead of the one last drawn, so two changes before a redraw
    // both survive. The record is copied, not changed in place.
    this.setState(({ values }) => ({ values: { ...values, [name]: value } }));
  }

  private testID(role: string) {
    // With the prop 'orders' the role 'clear' gives 'orders-clear'; without the prop it gives
    // 'filter-clear'.
    return `${this.props.testID ?? 'filter'}-${role}`;
  }

  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.page_filters, testID: this.testID('sheet') };
  }

  /**
   * Chosen values are kept in the order in which they were pressed. With ['a', 'b'] chosen,
   * pressing 'a' stores ['b']; pressing 'b' then stores [], which `isOn` takes for off.
   */
  renderChoices(name: string, choices: readonly Choice<string>[]) {
    const chosen: string[] = this.state.values[name] ?? [];
    return (
      <View style={this.styles.chips}>
        {choices.map(({ value, text, color }) => {
          const on = chosen.includes(value);
          return (
            <Touchable
              key={value}
              style={[this.styles.chip, on && (isLiteFocus() ? this.styles.chip_lite_on : this.styles.chip_on)]}
              role="checkbox"
              aria-checked={on}
              onPress={() => this.set(name, on ? chosen.filter(other => other !== value) : [...chosen, value])}
              testID={this.testID(`${name}-${value}`)}
            >
              {color && <View style={[this.styles.mark, { backgroundColor: color }]} />}
              <Text style={[this.styles.chip_text, on && this.styles.chip_on_text]}>{text}</Text>
            </Touchable>
          );
        })}
      </View>
    );
  }

  /** `on` is what it holds while it is on. */
  renderSwitch({ name, label }: FieldBase, on: unknown) {
    // Tests for truth, unlike `isOn`, so what is passed as `on` must be truthy or the switch would
    // never look active.
    const active = !!this.state.values[name];
    return (
      <Touchable
        key={name}
        style={this.styles.label_row}
        role="switch"
        aria-checked={active}
        accessibilityLabel={label}
        onPress={() => this.set(name, active ? undefined : on)}
        testID={this.testID(name)}
      >
        {this.renderLabel(label)}
        <Toggle active={active} colors={this.colors} lite={isLiteFocus()} />
      </Touchable>
    );
  }

  /**
   * The stored range is itself the switch: turning it on stores the range from `shopDays`, turning
   * it off stores undefined. While it is off the picker shows that same default, dimmed and closed
   * to touches, so it can't store a range and thereby turn the filter on.
   */
  renderDates(field: FilterField & { kind: 'dates' }) {
    const { name, minDate, maxDate } = field;
    const range: Range | undefined = this.state.values[name];
    return (
      <View key={name}>
        {this.renderSwitch(field, shopDays())}
        <DateRange
          value={range ?? shopDays()}
          onChange={changed => this.set(name, changed)}
          minDate={minDate}
          maxDate={maxDate}
          style={!range && this.styles.off}
          testID={this.testID(name)}
        />
      </View>
    );
  }

  renderLabel(label: string) {
    return <Text style={[this.styles.label_text, isLiteFocus() && liteCaption]}>{label}</Text>;
  }

  /**
   * An arrow function because `content` passes it bare to `map`, where a method would lose `this`.
   */
  renderField = (field: FilterField): ReactNode => {
    const { name, label } = field;
    const value = this.state.values[name];
    // The empty string for a missing value keeps the input controlled, so that `reset` also
    // empties what is seen.
    if (field.kind === 'text')
      return (
        <TextInputComponent
          key={name}
          placeholder={field.placeholder ?? label}
          value={value ?? ''}
          onChangeText={text => this.set(name, text)}
          keyboardType={field.keyboardType}
          autoCapitalize="none"
          autoCorrect={false}
          testID={this.testID(name)}
        />
      );
    if (field.kind === 'dates') return this.renderDates(field);
    if (field.kind === 'switch') return this.renderSwitch(field, true);
    if (field.kind === 'choices')
      return (
        <View key={name}>
          {this.renderLabel(label)}
          {this.renderChoices(name, field.choices)}
        </View>
      );
    // Only 'pick' is left by now, which is why `pick` and `text` can be used without a check.
    // `text` is called only for a value that is on, so it need not cope with null or an empty
    // choice.
    return (
      <View key={name}>
        {this.renderLabel(label)}
        <Touchable
          style={this.styles.pick}
          onPress={() => field.pick(chosen => this.set(name, chosen))}
          testID={this.testID(name)}
        >
          <Text style={this.styles.pick_text} numberOfLines={1}>
            {isOn(value) ? field.text(value) : texts.word_all}
          </Text>
          <Icon name="chevron-right" color={this.colors.iconMuted} />
        </Touchable>
      </View>
    );
  };

  /**
   * The search button reads `values` when pressed, not when drawn. With no filter on it still
   * answers, with an empty record, which is how a host learns that the filters were cleared:
   * `reset` alone tells nobody.
   */
  protected override content() {
    const { fields } = this.props;
    return (
      <View style={this.styles.container}>
        <View style={this.styles.head}>
          <Text style={this.styles.title_text} accessibilityRole="header">
            {texts.page_filters}
          </Text>
          {this.count > 0 && (
            <Touchable style={this.styles.clear} onPress={this.reset} testID={this.testID('clear')}>
              <Text style={this.styles.clear_text}>{texts.page_clear_filters}</Text>
            </Touchable>
          )}
        </View>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={this.styles.content}
          keyboardShouldPersistTaps="handled"
        >
          {fields.map(this.renderField)}
        </ScrollView>
        <ActionBar
          main={{ title: texts.word_search, onPress: () => this.answer(this.values), testID: this.testID('search') }}
        />
      </View>
    );
  }
}

export default withAppearance(FilterSheet, styles);
