import { ScrollView, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import {
  getLastMonth,
  getPrettyScheduleSegment,
  getPrettyScheduleSegmentDateRange,
  resolveSummaryDateRangeFromRouteParams,
} from '@/foundation/format/periods';
import { formatShopDays, shopDays, todayInShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { ops } from '@/foundation/texts/ops';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { isInitialMonday } from '@/shell/session/options';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';
import { SheetComponent } from '../sheets/SheetComponent';
import ButtonComponent from './ButtonComponent';
import { DateRange, type Range } from './DateRange';
import { Toggle } from './Toggle';
import { Touchable } from './Touchable';

const texts = textsOf(ops);

/** A named period, or whole days of one's own. Whoever keeps it works out the dates of a named one. */
export interface PeriodSelection {
  scheduleSegment: ScheduleSegment;
  useCustomDates: boolean;
  dateFrom: Date | null;
  dateTo: Date | null;
}

/** From when to when the selection reaches. */
export const datesOfPeriod = ({ scheduleSegment, useCustomDates, dateFrom, dateTo }: PeriodSelection) =>
  useCustomDates && dateFrom && dateTo
    ? { dateFrom, dateTo }
    : resolveSummaryDateRangeFromRouteParams({ scheduleSegment }, isInitialMonday());

interface PeriodSelectorProps {
  selection: PeriodSelection;
  onChange: (selection: PeriodSelection) => void;
  style?: StyleProp<ViewStyle>;
  testIDPrefix?: string;
}

const { TODAY, WEEK, MONTH, YEAR, ALL } = ScheduleSegment;
const PRESETS: ScheduleSegment[] = [TODAY, WEEK, MONTH, YEAR, ALL];

const styles = (colors: Palette) => ({
  card: { height: 60, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  texts: { flex: 1 },
  title: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  subtitle: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  heading: {
    paddingHorizontal: 24,
    paddingBottom: 12,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
  },
  chosen: { backgroundColor: colors.optionSelectedBackground },
  dates: { marginHorizontal: 24 },
  apply: { marginHorizontal: 24, marginVertical: 16 },
});

const getPresetTitle = (segment: ScheduleSegment) =>
  segment === ALL ? texts.ops_insights_period_lifetime : getPrettyScheduleSegment(segment);
const getPresetRange = (segment: ScheduleSegment) =>
  segment === ALL
    ? texts.ops_insights_period_lifetime_range
    : getPrettyScheduleSegmentDateRange(segment, isInitialMonday());

/** Names the period that a page is about, and offers others. Dates of one's own count once they are applied. */
class OperationsPeriodSelectorComponent extends SheetComponent<PeriodSelectorProps, void, { draft: Range | null }> {
  override state = { draft: null as Range | null };

  private get testID() {
    return this.props.testIDPrefix;
  }

  protected override opened() {
    const { useCustomDates } = this.props.selection;
    this.setState({ draft: useCustomDates ? this.days() : null });
  }

  /** What the choice of days begins with. */
  private days(): Range {
    const { dateFrom, dateTo } = this.props.selection;
    const today = shopDays();
    return { from: dateFrom ?? today.from, to: dateTo ?? today.to };
  }

  private choose(change: Partial<PeriodSelection>) {
    this.props.onChange({ ...this.props.selection, useCustomDates: false, dateFrom: null, dateTo: null, ...change });
    this.dismiss();
  }

  handleApplyCustom = () => {
    const { draft } = this.state;
    if (draft) this.choose({ useCustomDates: true, dateFrom: draft.from, dateTo: draft.to });
  };

  private getCardTitle() {
    const { scheduleSegment, useCustomDates, dateFrom, dateTo } = this.props.selection;
    return useCustomDates && dateFrom && dateTo
      ? formatShopDays({ from: dateFrom, to: dateTo })
      : getPresetTitle(scheduleSegment);
  }

  protected override look() {
    return { snapPoints: ['75%' as const], label: texts.ops_insights_period, testID: this.testID };
  }

  private renderLine(title: string, subtitle: string) {
    return (
      <View style={this.styles.texts}>
        <FitText style={this.styles.title}>{title}</FitText>
        {!!subtitle && (
          <Text style={this.styles.subtitle} numberOfLines={1}>
            {subtitle}
          </Text>
        )}
      </View>
    );
  }

  private renderChoice(title: string, range: string, isChosen: boolean, change: Partial<PeriodSelection>) {
    return (
      <Touchable
        key={title}
        style={[this.styles.card, isChosen && this.styles.chosen]}
        aria-pressed={isChosen}
        onPress={() => this.choose(change)}
        testID={this.testID && `${this.testID}-control-1`}
      >
        {this.renderLine(title, range)}
        {isChosen && <Icon name="check" size={22} color={this.colors.positive} />}
      </Touchable>
    );
  }

  private renderPreset = (segment: ScheduleSegment) => {
    const { scheduleSegment, useCustomDates } = this.props.selection;
    const isChosen = !useCustomDates && scheduleSegment === segment;
    return this.renderChoice(getPresetTitle(segment), getPresetRange(segment), isChosen, { scheduleSegment: segment });
  };

  private renderLastMonth() {
    const { useCustomDates, dateFrom: from, dateTo: to } = this.props.selection;
    const { dateFrom, dateTo } = getLastMonth();
    const isChosen = useCustomDates && Number(from) === Number(dateFrom) && Number(to) === Number(dateTo);
    const days = formatShopDays({ from: dateFrom, to: dateTo });
    return this.renderChoice(texts.ops_insights_period_last_month, days, isChosen, {
      useCustomDates: true,
      dateFrom,
      dateTo,
    });
  }

  private renderCustom() {
    const { draft } = this.state;
    const today = todayInShop();
    return (
      <>
        <Touchable
          style={this.styles.card}
          role="switch"
          aria-checked={draft !== null}
          accessibilityLabel={texts.ops_insights_period_custom}
          onPress={() => this.setState({ draft: draft ? null : this.days() })}
          testID={this.testID && `${this.testID}-control-2`}
        >
          {this.renderLine(texts.ops_insights_period_custom, '')}
          <Toggle active={draft !== null} colors={this.colors} />
        </Touchable>
        {draft && (
          <>
            <DateRange
              value={draft}
              onChange={range => this.setState({ draft: range })}
              maxDate={new Date(today.getFullYear() + 1, today.getMonth(), today.getDate())}
              style={this.styles.dates}
              testID={this.testID}
            />
            <ButtonComponent
              title={texts.word_apply}
              onPress={this.handleApplyCustom}
              style={this.styles.apply}
              testID={this.testID && `${this.testID}-apply`}
            />
          </>
        )}
      </>
    );
  }

  protected override content() {
    return (
      <ScrollView>
        <Text style={this.styles.heading} accessibilityRole="header">
          {texts.ops_insights_period}
        </Text>
        {PRESETS.map(this.renderPreset).toSpliced(PRESETS.indexOf(MONTH) + 1, 0, this.renderLastMonth())}
        {this.renderCustom()}
      </ScrollView>
    );
  }

  override render() {
    return (
      <>
        <Touchable
          style={[this.styles.card, this.props.style]}
          onPress={() => this.present()}
          testID={this.testID && `${this.testID}-present`}
        >
          {this.renderLine(this.getCardTitle(), texts.ops_insights_period)}
          <Icon name="menu-swap" size={20} color={this.colors.iconMuted} />
        </Touchable>
        {super.render()}
      </>
    );
  }
}

export default withAppearance(OperationsPeriodSelectorComponent, styles);
