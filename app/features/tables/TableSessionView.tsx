/*
 * Lets staff choose how many guests sit at a table and under what label, then either opens a new
 * session there or updates the one passed in the route params. For a reserved table without a
 * session, mounting starts a lookup of the expected reservation, and its party size and name
 * prefill the form through the same handler as the arrival switch. The buttons send their request
 * through one helper that needs a signed-in owner, and a successful answer leads to the session
 * screen or back. If opening gets no answer from the network, a dialog offers a plain dine-in
 * order that carries the table and label as its note.
 */
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ReservationsApi } from '@/api/reservations';
import { TablesApi } from '@/api/tables';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import { OrderManager } from '@/features/draft/OrderManager';
import { cloudNow } from '@/foundation/cloudTime';
import { formatDateHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { session as appSession, type Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { table as tableTexts } from '@/foundation/texts/table';
import { OrderType } from '@/models/orders/values';
import { type Reservation, ReservationStatus } from '@/models/reservations/Reservation';
import { type RestaurantTable, RestaurantTableStatus } from '@/models/tables/RestaurantTable';
import type { RestaurantTableSession } from '@/models/tables/RestaurantTableSession';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import Section from '@/ui/parts/Section';
import { nameTable } from './tableStates';

const texts = textsOf(tableTexts);

interface Params {
  table: RestaurantTable;
  /** Guests who sit there already, to say anew how many they are. */
  session?: RestaurantTableSession;
}

interface State {
  /**
   * Null when neither the session nor the table gives a number; then no choice is marked and null
   * is what gets sent.
   */
  customersCount: number | null;
  customerLabel: string;
  /** Who is expected here now. */
  reservation: Reservation | null;
  /**
   * Governs the prefilled count and label, whether the wishes are shown, and whether opening the
   * table also checks the reservation in.
   */
  hasArrived: boolean;
}

const { CONFIRMED } = ReservationStatus;
/**
 * Reach of the reservation search in each direction from now, so the window spans 48 hours and a
 * booking just before or after midnight still falls inside it.
 */
const DAY_MS = 24 * 60 * 60_000;
/**
 * A small table still offers the numbers 1 to 8, whatever its seats.
 */
const LEAST_CHOICE = 8;
/** More people may sit down than there are chairs. Whoever pushes tables together presses the last number and gets more. */
const MORE = 2;

const styles = (colors: Palette) => ({
  counts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 24 },
  count: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  count_chosen: { backgroundColor: colors.primaryAccent },
  count_text: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  count_text_chosen: { color: colors.textOnDark },
});

/** Seats guests at a table. A press on their number and one on the button are enough. */
class TableSessionView extends ScreenComponent<ScreenProps<Params>, State> {
  /**
   * The saved session wins over the table's seats, so editing starts from what was last said. With
   * `??` a saved count of 0 is kept, while null falls through to the seats. The initializer can
   * use `this.table` because that getter sits on the prototype and reads nothing but props.
   */
  override state: State = {
    customersCount: this.props.route.params?.session?.customersCount ?? this.table?.seats ?? null,
    customerLabel: this.props.route.params?.session?.customerLabel ?? '',
    reservation: null,
    hasArrived: false,
  };

  private get table(): RestaurantTable | null {
    return this.props.route.params?.table ?? null;
  }
  /**
   * Decides the mode of the whole screen: with a session the main button saves, without one it
   * opens the table. The reservation lookup and the offline offer belong to the second mode alone.
   */
  private get party() {
    return this.props.route.params?.session ?? null;
  }

  /**
   * Without a table there is nothing to show, so the screen leaves at once; `render` has already
   * returned null by then. The lookup isn't awaited, so the form can be used while it runs.
   */
  override componentDidMount() {
    if (!this.table) this.props.navigation.goBack();
    if (!this.party && this.table?.status === RestaurantTableStatus.RESERVED) void this.findReservation(this.table);
  }

  /** Whoever is expected has said how many come, and her name. Without an answer, people type it as ever. */
  private async findReservation({ id }: RestaurantTable) {
    // One reading of the cloud's clock serves both the search window and `isAwaited`, so the two
    // can't disagree about what now is.
    const now = +cloudNow();
    const at = (away: number) => new Date(now + away).toISOString();
    try {
      const expected = await ConnectionManager.getInstance(ReservationsApi).retrieveReservations(
        appSession().getOwner()?.businessId,
        { startDate: at(-DAY_MS), endDate: at(DAY_MS) },
      );
      // The window covers reservations of the whole business, so the match needs this table's id
      // as well as being awaited now. The first match wins; without one the state stays as it is.
      const reservation = expected.find(one => one.reservationsSpace?.restaurantTableId === id && one.isAwaited(now));
      // Whoever has begun to say it herself goes on.
      const { customersCount, customerLabel } = this.state;
      // State is read after the answer has come, so anything typed meanwhile counts. At a table
      // with 4 seats, a count of 4 and an empty label mean untouched; a count of 3 or a label of
      // "A" keeps the switch off and the input as it is.
      const isUntouched = customersCount === (this.table?.seats ?? null) && !customerLabel;
      // The handler reads the reservation from state, so it has to run in the `setState` callback,
      // once the reservation is there.
      if (reservation) this.setState({ reservation }, () => isUntouched && this.handleOnArrived(true));
    } catch (failure) {
      error('TableSessionView/findReservation', failure);
    }
  }

  /**
   * Needs a reservation in state. Either direction overwrites both count and label: for a party of
   * 6 at a table with 4 seats, switching on gives 6 and the guest's name, switching off gives 4
   * and an empty label. A missing or zero party size falls back to the seats, and a blank guest
   * name falls back to the customer's full name.
   */
  private handleOnArrived = (hasArrived: boolean) => {
    const { partySize, guestName, customer } = this.state.reservation!;
    this.setState({
      hasArrived,
      customersCount: (hasArrived && partySize) || (this.table?.seats ?? null),
      customerLabel: (hasArrived && (guestName?.trim() || customer?.getFullName())) || '',
    });
  };

  /**
   * Common path of the open, save and clean requests: it supplies the client and the owner, and
   * names the action for `act`. Without an owner nothing is sent and `done` isn't called.
   */
  private carryOut<Answer>(
    name: string,
    work: (client: TablesApi, owner: Owner) => Promise<Answer>,
    done: (answer: Answer) => void,
  ) {
    const owner = appSession().getOwner();
    if (owner) this.act(`TableSessionView/${name}`, () => work(ConnectionManager.getInstance(TablesApi), owner), done);
  }

  /**
   * Count and label in the order in which both `openTableSession` and `updateTableSession` take
   * them last. `as const` makes it a tuple, which TypeScript needs to spread it into fixed
   * parameters. A label of nothing but spaces is sent as null.
   */
  private get described() {
    const { customersCount, customerLabel } = this.state;
    return [customersCount, customerLabel.trim() || null] as const;
  }

  /** Whoever comes second finds the guests whom a colleague has seated there. */
  private handleOnPressOpen = () =>
    this.carryOut(
      'openTableSession',
      (client, { userId, businessId }) =>
        client.openTableSession(userId, businessId, this.table!.id, ...this.described),
      ({ id, serverUserId, ordersCount }) => {
        // Runs after the table has been opened, so a failed opening leaves the reservation
        // unchecked. A reservation in a status other than confirmed is left alone.
        if (this.state.hasArrived && this.state.reservation?.status === CONFIRMED) void this.welcome();
        // An order is begun at once if the session belongs to the signed-in user and has none yet,
        // so a count of 0 or null both qualify. Where a colleague serves the table, or orders
        // exist, the session is shown first.
        void replace(this.props.navigation, Screens.TABLE_SESSION_MANAGER, {
          restaurantTableSessionId: id!,
          restaurantTable: this.table,
          createOrderImmediately: serverUserId === appSession().getUser()?.id && !ordersCount,
        });
      },
    );

  /** Nobody waits for it, and a colleague may have been first. */
  private async welcome() {
    // A failure here is logged and goes no further, since the guests are already seated and the
    // screen is moving on.
    const businessId = appSession().getOwner()?.businessId;
    try {
      await ConnectionManager.getInstance(ReservationsApi).checkInReservation(businessId, this.state.reservation!.id);
    } catch (failure) {
      error('TableSessionView/checkIn', failure);
    }
  }

  /** Nobody else can hear that the table is taken, but its guests eat and pay as ever. The kitchen reads where they sit. */
  private handleOnSellOffline = () => {
    const application = ApplicationManager.getInstance();
    const manager = OrderManager.getInstance();
    // The sale is initialized for the current user and business before its type and note are set,
    // so that both land on this sale.
    manager.initializeForSale(application.getUser(), application.getBusiness());
    manager.setOrderType(OrderType.DINE_IN);
    // The note is the table's name, followed by the label if there is one; `filter(Boolean)` keeps
    // a blank label from leaving a trailing separator. The chosen guest count isn't carried along.
    manager.setNotes([nameTable(this.table!), this.state.customerLabel.trim()].filter(Boolean).join(' · '));
    replace(this.props.navigation, Screens.ORDER_SALE, {});
  };

  protected override presentFailure(failure: unknown) {
    // The offer to sell stands just for a failure without an answer and a table without a session.
    // Other failures, such as a refusal by the server, go to the base class.
    if (this.party || !hasNoAnswer(failure)) return super.presentFailure(failure);
    this.dialogComponent.current?.present({
      title: texts.table_session_offline,
      buttonPositiveTitle: texts.table_session_offline_order,
      buttonNegativeTitle: texts.word_back,
      buttonPositiveOnPress: this.handleOnSellOffline,
    });
  }

  /**
   * Wired to the main button only when a session was passed, which is what `this.party!` relies
   * on.
   */
  private handleOnPressSave = () =>
    this.carryOut(
      'updateTableSession',
      (client, { userId, businessId }) =>
        client.updateTableSession(userId, businessId, this.party!.id, ...this.described),
      () => this.props.navigation.goBack(),
    );

  /**
   * Reached from the second button, which appears for a dirty table without a session. It frees
   * the table and leaves, without seating anyone.
   */
  private handleOnPressClean = () =>
    this.carryOut(
      'setTableAvailable',
      (client, { userId, businessId }) => client.setTableAvailable(userId, businessId, this.table!.id),
      () => this.props.navigation.goBack(),
    );

  /**
   * Pressing changes the count alone, so the label and the arrival switch keep their state.
   */
  private renderCount = (count: number) => {
    const isChosen = this.state.customersCount === count;
    return (
      <Touchable
        key={count}
        style={[this.styles.count, isChosen && this.styles.count_chosen]}
        role="radio"
        aria-checked={isChosen}
        accessibilityLabel={fillText(texts.table_guests_count, { count })}
        onPress={() => this.setState({ customersCount: count })}
        testID={`table-open-guests-${count}`}
      >
        <Text style={[this.styles.count_text, isChosen && this.styles.count_text_chosen]}>{count}</Text>
      </Touchable>
    );
  };

  override render() {
    const { table, party } = this;
    const { reservation, hasArrived } = this.state;
    if (!table) return null;
    // What the waiter has to know, such as an allergy: for today, and always.
    const always = isCustomerInformationLimited() ? null : reservation?.customer?.notes;
    // Each text is trimmed and empty ones drop out, so a request of " Window " and a note of
    // "Nuts" give two lines, and neither gives an empty string. Limited customer information
    // withholds the customer's lasting notes, but not the requests made for this reservation.
    const wishes = [reservation?.specialRequests, always]
      .map(text => text?.trim())
      .filter(Boolean)
      .join('\n');
    // The row grows with the choice: 4 seats give 8 numbers, as 4 + 2 is below the minimum; 10
    // seats give 12, and pressing 12 gives 14. Choosing less shrinks it again, though not below
    // seats + 2. Since the current count is part of the sum, the chosen number stays in the row.
    const most = Math.max(LEAST_CHOICE, Math.max(table.seats ?? 0, this.state.customersCount ?? 0) + MORE);
    // A dirty table shows a notice and the extra button, yet the main button can still open it.
    const isDirty = !party && table.status === RestaurantTableStatus.DIRTY;
    const clean = { title: texts.table_session_cleared, onPress: this.handleOnPressClean, testID: 'table-open-clean' };
    // The general notice that the table is reserved stays until a reservation is found, when the
    // switch row takes its place; if the search fails or finds none, it remains. `!!wishes`
    // matters because React Native doesn't accept a bare string, even an empty one, inside a view.
    return this.frame(
      { title: nameTable(table), back: true, backTestID: 'table-open-back' },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        {isDirty && <NoticeStrip icon="broom" text={texts.table_session_clear_first} />}
        {!party && !reservation && table.status === RestaurantTableStatus.RESERVED && (
          <NoticeStrip icon="calendar-clock" text={texts.table_session_reserved} />
        )}
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}
          keyboardShouldPersistTaps="handled"
        >
          {!!wishes && hasArrived && (
            <NoticeStrip icon="alert-circle-outline" text={wishes} testID="table-open-requests" />
          )}
          {reservation && (
            <Section>
              <SwitchRowComponent
                title={`${reservation.guestLabel()} · ${formatDateHour(inShop(reservation.reservedAt))}`}
                subtitle={texts.table_session_arrived}
                active={hasArrived}
                onChange={this.handleOnArrived}
                testID="table-open-arrived"
              />
            </Section>
          )}
          <Section title={texts.table_guests}>
            <View style={this.styles.counts} role="radiogroup">
              {Array.from({ length: most }, (_, place) => this.renderCount(place + 1))}
            </View>
          </Section>
          <Section fields>
            <TextInputComponent
              placeholder={texts.table_session_label}
              value={this.state.customerLabel}
              onChangeText={customerLabel => this.setState({ customerLabel })}
              maxLength={40}
              autoCapitalize="words"
              testID="table-open-label"
            />
          </Section>
        </ScrollView>
        <ActionBar
          main={{
            title: party ? texts.word_save : texts.table_session_open,
            onPress: party ? this.handleOnPressSave : this.handleOnPressOpen,
            testID: 'table-open-confirm',
          }}
          other={isDirty ? clean : undefined}
        />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(TableSessionView, styles);
