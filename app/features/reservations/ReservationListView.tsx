/*
 * Shows a shop's reservations under headings for day and hour, narrowed by range, status and
 * space. The three filter values live in the component's state: fetch reads them to build the
 * request, and tools shows them on the filter buttons. Tapping a button fills one shared action
 * sheet, whose options pass the changed value to choose. What fetch returns is already sorted by
 * time, and sections depends on that order when it cuts the list into days and hours.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ReservationsApi } from '@/api/reservations';
import { followColleagues } from '@/features/orders/followColleagues';
import { getReservationStatusAttributes } from '@/foundation/captions/reservationAttributes';
import { formatDateHour, formatOrderDate } from '@/foundation/format/dates';
import { inShop, nowInShop, shopDays } from '@/foundation/format/shopDays';
import { reservationServerErrorTitle } from '@/foundation/logs/bookingTitles';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { reservations as reservationTexts } from '@/foundation/texts/reservations';
import { type Reservation, ReservationStatus } from '@/models/reservations/Reservation';
import type { ReservationSpace } from '@/models/reservations/ReservationSpace';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FloatingButton from '@/ui/controls/FloatingButton';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import ListTools from '@/ui/lists/ListTools';
import { Icon } from '@/ui/parts/Icon';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';

const texts = textsOf(reservationTexts);

type Range = 'upcoming' | 'today' | 'past';

/**
 * Null in status or spaceId means that nothing is narrowed. It goes to the server as null and
 * marks the "all" option in the sheets as selected.
 */
interface Filter {
  range: Range;
  status: ReservationStatus | null;
  spaceId: number | null;
}

interface Data {
  /**
   * Used for the space filter alone. The cards take their space from the reservation itself.
   */
  spaces: ReservationSpace[];
  reservations: Reservation[];
}

/**
 * The order of the keys is the order of the options in the sheet, because chooseRange walks
 * through the entries. The titles are read at each call.
 */
const ranges = (): Record<Range, { title: string; icon: string }> => ({
  upcoming: { title: texts.reservations_filter_upcoming, icon: 'calendar-arrow-right' },
  today: { title: texts.reservations_filter_today, icon: 'calendar-today' },
  past: { title: texts.reservations_filter_past, icon: 'history' },
});

/** Guests who are late are still to come. */
const LATE_MS = 60 * 60_000;

/**
 * The ranges overlap on purpose of LATE_MS: at 18:00, upcoming starts at 17:00 and past ends at
 * 18:00, so a reservation for 17:30 is found in both. A null bound leaves that side open. Today
 * takes both of its bounds from shopDays instead of the current moment.
 */
function boundsOf(range: Range) {
  const now = new Date();
  if (range === 'upcoming') return { startDate: new Date(now.getTime() - LATE_MS).toISOString(), endDate: null };
  if (range === 'past') return { startDate: null, endDate: now.toISOString() };
  const { from, to } = shopDays();
  return { startDate: from.toISOString(), endDate: to.toISOString() };
}

/**
 * Caps the past range alone, which has no start date and grows with time. The other ranges are
 * requested without a limit.
 */
const MOST = 200;

/**
 * The negative margin of cards cancels the padding of the outer cells: neighbours stand 12 apart,
 * while the outer edges stay in line with the heading. A wide layout puts three cells in a row, a
 * narrow one a single cell.
 */
const styles = (colors: Palette) => ({
  filters: { flexDirection: 'row', gap: 8, paddingHorizontal: 24, paddingVertical: 8 },
  filter: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    backgroundColor: colors.primaryContent,
    borderRadius: 18,
  },
  filter_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  hour: { paddingHorizontal: 24, paddingTop: 16 },
  hour_wide: { flexDirection: 'row', paddingTop: 12 },
  hour_text: {
    width: 112,
    paddingBottom: 8,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.secondaryText,
  },
  hour_text_wide: { paddingTop: 12, paddingBottom: 0, fontSize: 22 },
  hour_now: { color: colors.secondaryAccent },
  cards: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', margin: -6 },
  cell: { width: '100%', padding: 6 },
  cell_wide: { width: `${100 / 3}%` },
  card: {
    minHeight: 96,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 16,
    paddingRight: 8,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  texts: { flex: 1, gap: 2 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  time: { fontFamily: FontFamily.bold, color: colors.primaryText },
  badge: { height: 22, justifyContent: 'center', paddingHorizontal: 8, borderRadius: 4 },
  badge_text: { fontFamily: FontFamily.regular, fontSize: 12 },
});

/**
 * Expects a date that inShop or nowInShop has already converted, since it only cuts off the
 * minutes: 18:45 becomes 18:00. The copy matters because setMinutes changes the date it is called
 * on, and the caller's date must keep its minutes.
 */
const hourOf = (date: Date | null) => {
  if (!date) return '—';
  const hour = new Date(date);
  hour.setMinutes(0);
  return formatDateHour(hour);
};

/** Follows records that belong together, in their order. */
function inGroups<Item>(items: readonly Item[], nameOf: (item: Item) => string): [name: string, items: Item[]][] {
  // Only neighbours are joined, as each item is compared with the last group alone. Names in the
  // order A, A, B, A give three groups, so callers must pass sorted items. A group is created
  // together with its first item and is therefore never empty, which renderHour relies on.
  const groups: [string, Item[]][] = [];
  for (const item of items) {
    const name = nameOf(item);
    const last = groups.at(-1);
    if (last?.[0] === name) last[1].push(item);
    else groups.push([name, [item]]);
  }
  return groups;
}

/** Who comes when, and to which space. Hours stand at the left edge, so that an evening is read downwards. */
class ReservationListView extends Overview<Data, ScreenProps, Filter> {
  /**
   * One sheet serves all three filters. Each present call brings its own title and actions, and
   * tools must render the sheet for the ref to be filled.
   */
  private choices = React.createRef<InstanceType<typeof ActionSheet>>();

  about() {
    return {
      name: 'ReservationListView',
      title: texts.reservations_title,
      testID: 'reservation-list',
      event: 'RESERVATION_CHANGED',
    } as const;
  }

  /**
   * These values sit directly in this.state beside data, where fetch, tools and the choosers read
   * them.
   */
  protected override extra(): Filter {
    return { range: 'upcoming', status: null, spaceId: null };
  }

  /**
   * A call from followColleagues loads the list again. As fetch reads the state when it runs, the
   * reload uses the filter of that moment.
   */
  override componentDidMount() {
    super.componentDidMount();
    this.releases.add(followColleagues(() => this.loadData(true)));
  }

  async fetch({ businessId }: Owner): Promise<Data> {
    // Without a business there is nothing to ask for, so the empty result leads to the empty card
    // instead of a request.
    if (!businessId) return { spaces: [], reservations: [] };
    const { range, status, spaceId } = this.state;
    const api = ConnectionManager.getInstance(ReservationsApi);
    const isPast = range === 'past';
    // The limit needs the descending order: with 500 past reservations the server is asked for the
    // latest 200, where an ascending order would ask for the oldest.
    const newest = isPast ? ({ orderDirection: 'desc', limit: MOST } as const) : {};
    // Both requests run at once, and if either fails the whole fetch fails, so a list never
    // appears without its spaces.
    const [spaces, found] = await Promise.all([
      api.retrieveReservationSpaces(businessId),
      api.retrieveReservations(businessId, { ...boundsOf(range), status, reservationsSpaceId: spaceId, ...newest }),
    ]);
    // Number turns a date into milliseconds and null into 0. A reservation without a time
    // therefore comes first in ascending order, and last in the past range.
    const byTime = (one: Reservation, other: Reservation) => Number(one.reservedAt) - Number(other.reservedAt);
    // Sorts a copy, as sort works in place. The grouping in sections joins neighbours only, so
    // without this order a day or an hour could appear twice.
    const reservations = [...found].sort((one, other) => (isPast ? byTime(other, one) : byTime(one, other)));
    return { spaces, reservations };
  }

  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: reservationServerErrorTitle(failure) });
  }

  /**
   * Shared by the floating button and the empty card. The empty parameters name no reservation.
   */
  handleOnPressAdd = () => navigate(this.props.navigation, Screens.RESERVATION_EDIT, {});

  protected override buttons() {
    return (
      <IconButton
        icon="floor-plan"
        label={texts.reservations_spaces}
        accent
        onPress={() => navigate(this.props.navigation, Screens.RESERVATION_SPACE_LIST, {})}
        testID="reservation-list-spaces"
      />
    );
  }

  // Filters --------------------------------------------------------------------------------------------------------------

  private chooseRange = () => {
    // Object.entries types its keys as plain strings, hence the cast back to Range below.
    const actions = Object.entries(ranges()).map(([range, { title, icon }]) => ({
      ...{ title, icon, selected: range === this.state.range },
      onPress: () => this.choose({ range: range as Range }),
    }));
    this.choices.current?.present({ title: texts.reservations_date, actions });
  };

  private chooseStatus = () => {
    // The leading null is the option for all states. It takes its title and icon from the
    // fallbacks here, not from the status attributes.
    const actions = [null, ...Object.values(ReservationStatus)].map(status => {
      const { text, icon } = getReservationStatusAttributes(status);
      return {
        title: status ? text : texts.reservations_all_states,
        icon: status ? (icon ?? undefined) : 'filter-variant',
        selected: status === this.state.status,
        onPress: () => this.choose({ status }),
      };
    });
    this.choices.current?.present({ title: texts.reservations_status, actions });
  };

  private chooseSpace = () => {
    // Shaped like a space so that it runs through the same mapping. Its null id equals the initial
    // spaceId, so it is selected until a space is picked. Before any data has arrived it is the
    // sole option.
    const all = { id: null, name: texts.reservations_all_spaces };
    const actions = [all, ...(this.state.data?.spaces ?? [])].map(({ id, name }) => ({
      title: name || texts.reservations_space,
      icon: 'floor-plan',
      selected: id === this.state.spaceId,
      onPress: () => this.choose({ spaceId: id }),
    }));
    this.choices.current?.present({ title: texts.reservations_space, actions });
  };

  /**
   * The role is both the React key and part of the test id, so it must differ between the filters.
   */
  renderFilter = (icon: string, text: string, onPress: () => void, role: string) => (
    <Touchable
      key={role}
      style={this.styles.filter}
      hitSlop={4}
      onPress={onPress}
      testID={`reservation-list-${role}-filter`}
    >
      <Icon name={icon} size={20} color={this.colors.primaryText} />
      <Text style={this.styles.filter_text}>{text}</Text>
    </Touchable>
  );

  protected override tools() {
    const { range, status, spaceId, data } = this.state;
    const { title, icon } = ranges()[range];
    // Finds nothing while spaceId is null, and the button then reads as all spaces. That button is
    // left out altogether when there are no spaces; the double negation below matters there, since
    // a bare 0 would be rendered as text outside a Text element, which React Native rejects.
    const space = data?.spaces.find(({ id }) => id === spaceId);
    const state = status ? getReservationStatusAttributes(status).text : texts.reservations_all_states;
    return (
      <>
        <ListTools table>
          <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={this.styles.filters}>
            {this.renderFilter(icon, title, this.chooseRange, 'date')}
            {this.renderFilter('filter-variant', state, this.chooseStatus, 'status')}
            {!!data?.spaces.length &&
              this.renderFilter('floor-plan', space?.name || texts.reservations_all_spaces, this.chooseSpace, 'space')}
          </ScrollView>
        </ListTools>
        <ActionSheet ref={this.choices} testID="reservation-list-choice" />
      </>
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderCard = (reservation: Reservation) => {
    const { id, status, reservedAt, partySize, reservationsSpace } = reservation;
    const { text, color, textColor } = getReservationStatusAttributes(status);
    // A reservation without a party size counts as one guest.
    const party = fillText(texts.reservations_party_count, { count: partySize ?? 1 });
    return (
      <View key={id} style={[this.styles.cell, this.wide && this.styles.cell_wide]}>
        <Touchable
          style={this.styles.card}
          onPress={() => navigate(this.props.navigation, Screens.RESERVATION_DETAIL, { reservationId: id! })}
          testID={`reservation-list-item-${id}`}
        >
          <Icon name={reservationsSpace ? 'floor-plan' : 'calendar-clock'} color={this.colors.iconSecondary} />
          <View style={this.styles.texts}>
            <View style={this.styles.head}>
              <Text style={this.styles.name} numberOfLines={1}>
                {reservation.guestLabel()}
              </Text>
              <View style={[this.styles.badge, { backgroundColor: color }]}>
                <Text style={[this.styles.badge_text, { color: textColor }]}>{text}</Text>
              </View>
            </View>
            <Text style={[this.styles.text, this.styles.time]} numberOfLines={1}>
              {formatDateHour(inShop(reservedAt)) || '—'}
            </Text>
            <Text style={this.styles.text} numberOfLines={1}>
              {reservation.spaceLabel()} · {party}
            </Text>
          </View>
          <Icon name="chevron-right" color={this.colors.iconMuted} />
        </Touchable>
      </View>
    );
  };

  renderHour = ([hour, reservations]: [string, Reservation[]]) => {
    // Both labels come from hourOf, so at 18:45 the group headed with 18:00 is the one
    // highlighted. The past range highlights nothing.
    const isNow = this.state.range !== 'past' && hour === hourOf(nowInShop());
    // The id of the first reservation serves as key, because a label such as "—" says nothing
    // about which group it is.
    return (
      <View key={reservations[0].id} style={[this.styles.hour, this.wide && this.styles.hour_wide]}>
        <Text style={[this.styles.hour_text, this.wide && this.styles.hour_text_wide, isNow && this.styles.hour_now]}>
          {hour}
        </Text>
        <View style={this.styles.cards}>{reservations.map(this.renderCard)}</View>
      </View>
    );
  };

  sections({ reservations }: Data) {
    // Days are cut first, then hours within each day. Friday 18:15, 18:45 and 19:00 followed by
    // Saturday 18:00 give two days, and Friday holds two hours, the first with two cards. Dates
    // pass through inShop before formatting, so a late reservation falls on the shop's day and not
    // on the device's.
    const days = inGroups(reservations, ({ reservedAt }) => formatOrderDate(inShop(reservedAt)) || '—');
    return days.map(([day, ofDay]) => ({
      across: true,
      body: (
        <View key={day}>
          <SimpleHeaderComponent title={day} style={this.theme.mh24} />
          {inGroups(ofDay, ({ reservedAt }) => hourOf(inShop(reservedAt))).map(this.renderHour)}
        </View>
      ),
    }));
  }

  override renderData(data: Data) {
    // The card replaces the list and the floating button alike, and brings its own button for
    // adding.
    if (!data.reservations.length)
      return (
        <InfoCardComponent
          icon="calendar-blank-outline"
          title={texts.reservations_empty}
          subtitle={texts.reservations_empty_text}
          buttonTitle={texts.reservations_add}
          onPress={this.handleOnPressAdd}
          testID="reservation-list-empty"
          buttonTestID="reservation-list-empty-add"
        />
      );
    return (
      <View style={this.theme.flex_1}>
        {super.renderData(data)}
        <FloatingButton title={texts.reservations_add} onPress={this.handleOnPressAdd} testID="reservation-list-add" />
      </View>
    );
  }
}

export default withAppearance(ReservationListView, styles);
