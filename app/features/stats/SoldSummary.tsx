/*
 * Builds the screen that counts what was sold in a period, summed or day by day, for subclasses
 * that give it a name, an empty text and the choice between articles and washes. Route parameters
 * set the first period, and the tools change it together with the view, shift, weekdays and
 * articles, all kept in state. `fetch` turns these choices into one request and brings either
 * answer into the same groups of lines. `sections` draws those groups without knowing which of the
 * two views they came from.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { TeamApi } from '@/api/team';
import CatalogItemSelectorComponent from '@/features/catalog/pickers/CatalogItemSelectorComponent';
import { managesTeam } from '@/features/team/memberRights';
import { dayDifference, formatDateYear } from '@/foundation/format/dates';
import { formatNumber } from '@/foundation/format/money';
import { daysFromShop } from '@/foundation/format/shopDays';
import { daysBitwiseIndexesFromWeek, titleOfWeekday } from '@/foundation/format/weekdays';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { figures } from '@/foundation/texts/figures';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import type { Item } from '@/models/catalog/Item';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import type { Shift } from '@/models/team/Shift';
import { Overview } from '@/ui/archetypes/Overview';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoicePill from '@/ui/controls/ChoicePill';
import OperationsPeriodSelectorComponent, {
  datesOfPeriod,
  type PeriodSelection,
} from '@/ui/controls/OperationsPeriodSelectorComponent';
import FactRow from '@/ui/lists/FactRow';
import { HorizontalStrip } from '@/ui/lists/HorizontalStrip';
import ListTools from '@/ui/lists/ListTools';
import StatusScrollableComponent from '@/ui/lists/StatusScrollableComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(figures);

/**
 * One mask for each weekday. The strip tests and flips these in `days`, where 127 is all seven
 * bits set: 1 + 2 + 4 + 8 + 16 + 32 + 64.
 */
const WEEK = Array.from({ length: 7 }, (_, index) => daysBitwiseIndexesFromWeek([index]));
const ALL_DAYS = 127;
const PILLS = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  gap: 8,
  paddingHorizontal: 24,
  paddingVertical: 8,
} as const;

/**
 * An empty choice means no filter by article, so 0 reads as all articles; 1 has its own wording,
 * and a larger count is filled into the text.
 */
function nameChosen(count: number) {
  if (!count) return texts.figures_all_items;
  return count === 1 ? texts.figures_one_item : fillText(texts.figures_some_items, { count });
}

interface SoldParams {
  /** A period that has a name, before any dates. */
  scheduleSegment?: ScheduleSegment;
  dateFromMs?: number;
  dateToMs?: number;
  /** The place whose sales alone are shown. */
  revenueCenterId?: number;
  /** The colleague whose sales alone are shown. */
  professionalUserId?: number;
}

/**
 * `shifts` is what there is to choose from; the other fields are what has been chosen.
 */
interface Extra {
  period: PeriodSelection;
  isByDay: boolean;
  days: number;
  shiftId: number | null;
  shifts: Shift[];
  items: Item[];
}

interface Line {
  name: string;
  quantity: number;
  /** A category of the day, above its articles. */
  lead?: boolean;
}
/** A category, or a whole day, with what was sold of each article. */
interface Group {
  title: string;
  total: number;
  lines: Line[];
}
/**
 * The grand total is kept beside the groups because the summed view takes it from the answer and
 * does not add it up.
 */
interface Sold {
  groups: Group[];
  total: number;
}

/**
 * A group as the server sends it: names and quantities may be null, and there is no total.
 */
interface Category {
  name: string | null;
  items: { name: string | null; quantity: number | null }[];
}
/**
 * A missing name becomes an empty one, and a null quantity becomes 0 through `Number`, so the sums
 * stay numeric.
 */
const linesOf = ({ items }: Category): Line[] =>
  items.map(({ name, quantity }) => ({ name: name ?? '', quantity: Number(quantity) }));
/**
 * The total is added up from the lines: articles sold 3 and 2 times make a category of 5.
 */
const groupOf = (category: Category): Group => {
  const lines = linesOf(category);
  return { title: category.name ?? texts.figures_uncategorized, total: sumOf(lines, one => one.quantity), lines };
};
const inUnits = (count: number) => formatNumber(count, session().getCurrency());
/** The day as it is written, wherever it is read. */
const readDay = (date: string) => new Date(`${date.slice(0, 10)}T00:00`);

/** How many of each article were sold. What is counted stands in `about` and `onlyWashes`. */
export abstract class SoldSummary extends Overview<Sold, ScreenProps<SoldParams>, Extra> {
  /**
   * The picker is rendered by `tools` and opened through this ref, which is empty until then;
   * hence the optional call in `chooseItems`.
   */
  private picker = React.createRef<InstanceType<typeof CatalogItemSelectorComponent>>();

  protected abstract readonly onlyWashes: boolean;
  protected abstract nothing(): { icon: string; title: string };

  protected override extra(): Extra {
    const { scheduleSegment, dateFromMs, dateToMs } = this.props.route.params ?? {};
    // Dates count only when both are given and no named period is. With just one of them, or with
    // a segment as well, they are dropped, and without a segment the period falls back to today.
    const useCustomDates = !scheduleSegment && !!dateFromMs && !!dateToMs;
    const period = {
      scheduleSegment: scheduleSegment ?? ScheduleSegment.TODAY,
      useCustomDates,
      dateFrom: useCustomDates ? new Date(dateFromMs) : null,
      dateTo: useCustomDates ? new Date(dateToMs) : null,
    };
    return { period, isByDay: false, days: ALL_DAYS, shiftId: null, shifts: [], items: [] };
  }

  override componentDidMount() {
    super.componentDidMount();
    const businessId = session().getOwner()?.businessId;
    // Shifts are loaded only for somebody who manages a team in a business. For others, and after
    // a failed request, the list stays empty and `tools` leaves the shift filter out.
    if (!businessId || !managesTeam()) return;
    ConnectionManager.getInstance(TeamApi)
      .retrieveBusinessShifts(businessId)
      .then(shifts => this.setState({ shifts }))
      .catch(failure => error('SoldSummary/shifts', failure));
  }

  /**
   * Resolves a named period or custom dates to two dates, so that the request and the weekday
   * strip go by the same range.
   */
  private range() {
    const { dateFrom, dateTo } = datesOfPeriod(this.state.period);
    return { from: dateFrom, to: dateTo };
  }

  /** Within one day there is nothing to choose. */
  private hasWeekdays() {
    const { from, to } = daysFromShop(this.range());
    return dayDifference(from, to) !== 0;
  }

  async fetch({ userId, businessId }: Owner): Promise<Sold> {
    const { from, to } = this.range();
    const { isByDay, days, shiftId, items } = this.state;
    // Washes are never narrowed to a place. Otherwise the parameter is made a number, and a
    // missing one gives NaN, which ends as null like 0 does.
    const place = (!this.onlyWashes && Number(this.props.route.params?.revenueCenterId)) || null;
    // The weekday mask goes along only when the strip is on screen and some day is switched off.
    // Without the first condition, days switched off for a whole week would go on filtering,
    // unseen, after a change to a single day.
    const filters = {
      professionalUserId: this.props.route.params?.professionalUserId,
      shiftId,
      weekdays: this.hasWeekdays() && days !== ALL_DAYS ? days : null,
      itemIds: items.map(({ id }) => id!),
    };
    const client = ConnectionManager.getInstance(OrderListsApi);
    // Both views send the same arguments, so switching between them changes the grouping and not
    // the selection. `as const` keeps the list a tuple, which lets it be spread into typed
    // parameters.
    const query = [userId, businessId, from, to, this.onlyWashes, place, filters] as const;
    if (!isByDay) {
      // A missing list or total counts as nothing sold, and `sections` then shows the empty card.
      const { summaries = [], total = 0 } = await client.retrieveOrderItemsSummary(...query);
      return { groups: (summaries as Category[]).map(groupOf), total };
    }
    const { dailySummaries } = await client.retrieveOrderItemsDailySummary(...query);
    const groups = dailySummaries.map(({ date, total, categories }) => ({
      title: formatDateYear(readDay(date)),
      total,
      lines: categories
        .map(groupOf)
        .flatMap(({ title, total: quantity, lines }) => [{ name: title, quantity, lead: true }, ...lines]),
    }));
    return { groups, total: sumOf(dailySummaries, day => day.total) };
  }

  // What people choose ---------------------------------------------------------------------------------------------------

  private chooseItems = () => this.picker.current?.present(this.state.items, items => this.choose({ items }));

  /**
   * A press flips one bit by XOR and leaves the other days alone: from 127, the day whose bit is 4
   * gives 123, and a second press gives 127 again.
   */
  private renderWeekdays() {
    const { days } = this.state;
    const { testID } = this.about();
    return (
      <HorizontalStrip
        style={{ height: 52, backgroundColor: this.colors.secondaryContent }}
        contentStyle={{ paddingHorizontal: 24 }}
      >
        {WEEK.map(day => (
          <StatusScrollableComponent
            key={day}
            text={titleOfWeekday(day)}
            selected={(days & day) > 0}
            onPress={() => this.choose({ days: days ^ day })}
            testID={`${testID}-weekdays-${day}`}
          />
        ))}
      </HorizontalStrip>
    );
  }

  /**
   * Changes are handed to `choose` as the one field that changed. The pill for articles has a
   * single choice, the current selection, and its press opens the picker. Test IDs start with the
   * one from `about`, which keeps the two screens apart.
   */
  protected override tools() {
    const { period, isByDay, shiftId, shifts, items } = this.state;
    const { testID } = this.about();
    return (
      <>
        <ListTools>
          <View style={this.wide && { flexDirection: 'row', alignItems: 'center' }}>
            <OperationsPeriodSelectorComponent
              selection={period}
              onChange={chosen => this.choose({ period: chosen })}
              style={this.wide && { width: 320 }}
              testIDPrefix={`${testID}-period-change`}
            />
            <View style={PILLS}>
              <ChoicePill
                label={texts.figures_view}
                choices={[
                  { value: false, title: texts.figures_summed },
                  { value: true, title: texts.figures_by_day },
                ]}
                value={isByDay}
                onChange={chosen => this.choose({ isByDay: chosen })}
                testID={`${testID}-view`}
              />
              {shifts.length > 0 && (
                <ChoicePill
                  label={texts.figures_shift}
                  choices={[
                    { value: null, title: texts.figures_all_shifts },
                    ...shifts.map(({ id, name }) => ({ value: id, title: name ?? '' })),
                  ]}
                  value={shiftId}
                  onChange={chosen => this.choose({ shiftId: chosen })}
                  testID={`${testID}-shift-change`}
                />
              )}
              <ChoicePill
                label={texts.figures_sold_items}
                choices={[
                  {
                    value: items,
                    title: nameChosen(items.length),
                  },
                ]}
                value={items}
                onPress={this.chooseItems}
                testID={`${testID}-items-change`}
              />
            </View>
          </View>
        </ListTools>
        {this.hasWeekdays() && this.renderWeekdays()}
        <CatalogItemSelectorComponent ref={this.picker} title={this.about().title} onlyWashes={this.onlyWashes} />
      </>
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  sections({ groups, total }: Sold) {
    // Without groups there is no total either: the card from `nothing` stands alone.
    if (!groups.length)
      return [{ body: <InfoCardComponent {...this.nothing()} subtitle={texts.figures_no_sales_text} /> }];
    // The grand total comes first, then a section for each group with its own units in the
    // heading. `lead` is set in the view by day alone, so in the summed view the rows are all
    // plain articles.
    return [
      {
        body: (
          <Section>
            <FactRow label={texts.word_total} value={inUnits(total)} strong testID={`${this.about().testID}-total`} />
          </Section>
        ),
      },
      ...groups.map(({ title, total: units, lines }) => ({
        body: (
          <Section title={`${title} · ${inUnits(units)}`}>
            {lines.map(({ name, quantity, lead }, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two articles may share a name
              <FactRow key={`${place} ${name}`} label={name} value={inUnits(quantity)} lead={lead} />
            ))}
          </Section>
        ),
      })),
    ];
  }
}
