/*
 * Asks for a tip and sends the answer as an event. `readReceivers` finds who can get one, and
 * `begin` makes the first state of it. In the plain mode a rate goes through `handleOnPressTip`,
 * in some cases the confirmation sheet, and `handleOnSubmitted` to `answer`. In the advanced mode
 * rates gather in `gifts` until `handleAdvanceContinue` turns them into lines. Typed amounts come
 * back from another screen through the same event, in `handleTipEvent`. `isAnswered` ties the ways
 * out together: once it is set, neither a press nor unmounting sends more.
 */
import React from 'react';
import { Dimensions, ScrollView, Text, View } from 'react-native';
import type { TipLine } from '@/features/checkout/charge/tenders';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tip } from '@/foundation/texts/tips/tip';
import { tipping } from '@/foundation/texts/tips/tipping';
import type { User } from '@/models/accounts/User';
import { sumOf } from '@/models/amounts';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { facesCustomer, isKiosk } from '@/shell/session/station';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { type Gift, type Gifts, giftOf, give, linesOfGifts, noGifts, shareRate } from '../tipShares';
import AdvancedTips, { type Receiver } from './AdvancedTips';
import ClassicTips from './ClassicTips';
import RateTiles from './RateTiles';
import TipConfirmationSelectorComponent from './TipConfirmationSelectorComponent';
import TipRateSelectorComponent from './TipRateSelectorComponent';
import styles from './TipView.styles';
import type { TipParams } from './tipScreen';

const texts = textsOf(tip, tipping);
const application = () => ApplicationManager.getInstance();
/** Smaller screens are held in the hand. */
const LARGE_FROM = 600;

interface State {
  /** Those who share the tip. */
  chosen: User[];
  /** Where each gets her own: who gets the next one, and what everybody has so far. */
  focus: Receiver | null;
  gifts: Gifts;
}

/** The members who take tips; somebody who works alone, or to whom all tips of this device go, has no choice. */
function readReceivers({ multiple, userSerialized, allowGeneralTip }: TipParams) {
  // The result may be empty: where no member takes tips but the team can, nobody is put in her
  // place. A single person means that `hasChoice` is false and the advanced mode is off.
  const self = userSerialized.deserialize();
  if (!multiple || application().isSaleTipBindLoggedUser()) return [self];
  // `flatMap` sifts and unwraps in one step. The flag has to be exactly true, so a member for whom
  // it is not set is left out.
  const members = application()
    .getBusinessUsers()
    .flatMap(({ status, tip: takesTips, user }) =>
      status === BusinessUserStatus.ACTIVE && takesTips === true && user ? [user] : [],
    );
  // Where nobody is known to take tips, whoever sells can.
  return members.length || allowGeneralTip ? members : [self];
}

/** Asks whoever faces the device for a tip. It answers once, with the event `TIP_CHANGED`, however it is left. */
class TipView extends ScreenComponent<ScreenProps<TipParams>, State> {
  /**
   * The order of these fields matters: `readReceivers` needs the params, and `begin` needs both
   * params and users, so `state` has to come after them.
   */
  private params = this.props.route.params!;
  private users = readReceivers(this.params);
  /**
   * Read once, so the tiles on the screen and those in the sheet offer the same rates.
   */
  private suggestions = application().generateTipValues();
  override state = this.begin();
  private confirmation = React.createRef<InstanceType<typeof TipConfirmationSelectorComponent>>();
  private rates = React.createRef<InstanceType<typeof TipRateSelectorComponent>>();
  /**
   * Takes the listener for the size of the window away again; unset until the screen is mounted.
   */
  private stop?: () => void;
  /** Whoever waits has her answer. */
  private isAnswered = false;

  /**
   * Makes the state from `params` and `users`, at the start and again when `loadData` has brought
   * the team. It looks up the preselected people in `users` by id and takes the objects from
   * there, because the tiles compare by identity. With the users 1 and 2 and the preselected ids 2
   * and 9, `served` is the user 2; the 9 is dropped.
   */
  private begin(): State {
    const served = this.params.preSelectedUsersSerialized.flatMap(user => {
      const { id } = user.deserialize();
      return this.users.find(one => one.id === id) ?? [];
    });
    // Whoever is the sole receiver counts as chosen without a press.
    const chosen = !served.length && this.users.length === 1 ? this.users : served;
    if (!this.isAdvanceMode) return { chosen, focus: null, gifts: noGifts };
    // Here `chosen` stays empty and the focus takes its part: the first who served, else the team,
    // else nobody.
    return { chosen: [], focus: served[0]?.id ?? (this.canTipTeam ? 'team' : null), gifts: noGifts };
  }

  override componentDidMount() {
    // `isWide` and `isLarge` ask the device while rendering and are not in the state, so a change
    // of size has to force an update.
    this.listen(EventType.TIP_CHANGED, this.handleTipEvent);
    const resized = Dimensions.addEventListener('change', () => this.forceUpdate());
    this.stop = () => resized.remove();
    // Without `multiple` the receiver comes from the params alone, and no list is needed.
    // Otherwise a known list is renewed quietly and keeps the choice, while an empty one is loaded
    // first and begins anew.
    if (!this.params.multiple) return;
    if (application().getBusinessUsers().length) this.refresh();
    else this.loadData();
  }

  /** Behind the open question: somebody may have left the team since the list was read, and gets no tips any more. */
  private async refresh() {
    // Asked again after the waiting: if this run no longer counts, it leaves users and state as
    // they are.
    const current = this.turn('refresh');
    await application().loadBusinessUsers();
    if (!current()) return;
    const ids = (users: readonly User[]) => users.map(({ id }) => id).join();
    const users = readReceivers(this.params);
    // The ids are compared as text, such as '1,2', so another order counts as a change too. If
    // nothing changed, the old objects stay and nothing is drawn again.
    if (ids(users) === ids(this.users)) return;
    this.users = users;
    // The choice is carried over to the new objects by id, and whoever is gone falls out. Focus
    // and gifts are not touched. In the advanced mode `chosen` is empty, so a last remaining
    // person is put in where the team gets nothing; the screen then falls back to the plain mode,
    // which needs her there.
    this.setState(({ chosen }) => {
      const left = chosen.flatMap(({ id }) => users.find(one => one.id === id) ?? []);
      // Where only one is left, nobody is asked for whom it is.
      return { chosen: !left.length && users.length === 1 && !this.canTipTeam ? users : left };
    });
  }

  /** The first customer of the day may be quicker than the list of the team. */
  private loadData = () =>
    this.load(
      'TipView/loadData',
      () => application().loadBusinessMemberDetails(),
      () => {
        // The users have to be set before `begin` reads them.
        this.users = readReceivers(this.params);
        this.setState(this.begin());
      },
    );

  /** However the screen was left: without a word the payment would wait for ever. */
  override componentWillUnmount() {
    super.componentWillUnmount();
    this.stop?.();
    // `answer` sets the flag before it goes back, so the unmounting that follows stays silent.
    if (this.isAnswered) return;
    if (this.params.kioskPreCheckoutTip) this.tell({ tips: [] });
    this.tell({ cancelled: true });
  }

  // Who can get what -----------------------------------------------------------------------------------------------------

  private get isBound() {
    return application().isSaleTipBindLoggedUser();
  }
  private get canTipTeam() {
    // Where the tips are bound to the signed-in person, the team gets nothing, whatever the params
    // allow.
    return this.params.allowGeneralTip && !this.isBound;
  }
  private get hasChoice() {
    // Several people alone are not enough: a guest is not asked, however long the list is.
    return this.users.length > 1 && !this.params.isByGuest;
  }
  private get isAdvanceMode() {
    // Worked out at each reading, so the mode can change while the screen is open, as when a
    // reload leaves one person. An option that is not set means the plain mode.
    return application().getEntityOption()?.advancedTipEnabled === true && this.hasChoice;
  }
  private get showsCustom() {
    // The other way round from the option above: not set means that the button is shown.
    return application().getEntityOption()?.showCustomTip !== false;
  }
  private get teamName() {
    return this.params.businessName || texts.tip_general;
  }

  /**
   * An empty choice means the team, which is valid where the team can be tipped. Otherwise it
   * shows a dialog and returns false, and the callers stop there.
   */
  private isValidProfessionalSelected() {
    if (this.state.chosen.length || this.canTipTeam) return true;
    this.dialogComponent.current?.present({ title: texts.tip_choose_required });
    return false;
  }

  // The answer -----------------------------------------------------------------------------------------------------------

  private tell(answer: EventPayload<'TIP_CHANGED'>) {
    EventManager.getInstance().dispatchEvent(EventType.TIP_CHANGED, answer);
  }

  /**
   * The flag is set first: `goBack` may unmount the screen, which would otherwise report a
   * cancelled question as well. A second press while the screen closes is dropped here.
   */
  private answer(tips: TipLine[]) {
    if (this.isAnswered) return;
    this.isAnswered = true;
    this.tell({ tips });
    this.props.navigation.goBack();
  }

  /**
   * No lines is an answer too, and differs from `cancelled`.
   */
  handleOnPressNoTip = () => this.answer([]);

  /** An amount that was typed comes from a screen above this one: as one of several, or for whoever has asked. */
  private handleTipEvent = ({ draft, tips = [] }: EventPayload<'TIP_CHANGED'>) => {
    // Without `draft` the event is a final answer. It is only noted here, so that leaving adds no
    // other.
    if (!draft) {
      this.isAnswered = true;
      return;
    }
    if (!this.isAdvanceMode || !tips.length) return;
    // The lines are laid over the gifts one after the other, so a new amount replaces the one the
    // same person had. With a draft of 3 for the user 2 and 1 for `userId` null, she has 3 and the
    // team has 1. Lines for the team are skipped where it cannot be tipped, and a missing rate
    // becomes 0.
    this.setState(({ gifts }) => ({
      focus: null,
      gifts: (tips as TipLine[])
        .filter(({ userId }) => userId !== null || this.canTipTeam)
        .reduce((given, { id, userId, amount, rate }) => give(given, userId, { amount, rate: rate ?? 0 }, id), gifts),
    }));
  };

  /**
   * The users are serialized to travel as params of the route. Nothing is returned here: the typed
   * amount arrives later as an event. An empty list together with `allowGeneralTip` stands for the
   * team.
   */
  private openCustom(users: readonly User[], allowGeneralTip: boolean, returnToTipView: boolean) {
    const { currency, subtotal, total, businessName } = this.params;
    navigate(this.props.navigation, Screens.TIP_CUSTOM, {
      usersSerialized: users.map(user => user.getSerialized()),
      currency,
      subtotal,
      total,
      allowGeneralTip,
      businessName,
      returnToTipView,
    });
  }

  // One tip for those who are chosen -------------------------------------------------------------------------------------

  handleOnPressProfessional = (user: User) =>
    this.setState(({ chosen }) => ({
      chosen: chosen.includes(user) ? chosen.filter(one => one !== user) : [...chosen, user],
    }));

  /**
   * No separate mark is kept for the team; emptying the choice is enough.
   */
  handleOnPressTeam = () => this.setState({ chosen: [] });

  /**
   * Checks the choice before anything is logged or reckoned. The rate is taken from the subtotal,
   * while the sheet shows the total that the tip comes on top of.
   */
  handleOnPressTip = (rate: number) => {
    if (!this.isValidProfessionalSelected()) return;
    opsLog(LogAction.PAYMENT, 'TipView -> handleOnPressTip -> tip', rate);
    const { subtotal, total, currency } = this.params;
    const gift = giftOf(rate, subtotal);
    // The question is skipped if three things hold together: the professional mode, no kiosk, and
    // no confirmation required by the settings. In the other cases the sheet asks first and calls
    // `handleOnSubmitted` with the same gift.
    const isSure = application().isApplicationModeProfessional() && !isKiosk();
    if (isSure && !application().isTipConfirmationRequired()) return this.handleOnSubmitted(gift);
    // Two chosen people read as 'Ana, Ben'; with nobody chosen the joined text is empty and the
    // name of the team steps in.
    const names = this.state.chosen.map(user => user.getDisplayName()).join(', ') || this.teamName;
    this.confirmation.current?.present({ names, currency, gift, total }, this.handleOnSubmitted);
  };

  /**
   * Reads the choice when the gift is taken, not when the rate was pressed. `shareRate` makes the
   * lines: 10 for two people becomes 5 each, and without a choice it is one line with `userId`
   * null.
   */
  handleOnSubmitted = (gift: Gift) => this.answer(shareRate(this.state.chosen, this.params.currency, gift));

  handleOnPressCustomTip = () => {
    if (this.isValidProfessionalSelected()) this.openCustom(this.state.chosen, this.canTipTeam, false);
  };

  // A tip for each -------------------------------------------------------------------------------------------------------

  private get isWide() {
    return application().isTabletHorizontal();
  }

  /**
   * Inside, `give` without `this` is the function from tipShares, which knows the team as null.
   * The focus stays on the receiver, so another rate beside the list replaces what she has just
   * got.
   */
  private give(receiver: Receiver, rate: number) {
    const gift = giftOf(rate, this.params.subtotal);
    this.setState(({ gifts }) => ({
      focus: receiver,
      gifts: give(gifts, receiver === 'team' ? null : receiver, gift),
    }));
  }

  /**
   * For the team no id matches, so the list is empty and the flag is true; for a person it is the
   * other way round.
   */
  private giveCustom(receiver: Receiver) {
    this.openCustom(
      this.users.filter(({ id }) => id === receiver),
      receiver === 'team',
      true,
    );
  }

  /**
   * On a wide screen moving the focus is enough, since the amounts stand beside the list. On a
   * narrow one the sheet has to open.
   */
  handleOnPressReceiver = (receiver: Receiver) => {
    this.setState({ focus: receiver });
    if (this.isWide) return;
    // The update above touches the focus alone, so the gifts can be read here without waiting for
    // it.
    const { gifts } = this.state;
    const { currency, subtotal: base } = this.params;
    const given = receiver === 'team' ? gifts.team : gifts.people[receiver];
    // 'team' matches no id, so the search finds nobody and the name of the team is used.
    const name = this.users.find(({ id }) => id === receiver)?.getDisplayName() ?? this.teamName;
    this.rates.current?.present(
      { name, currency, base, suggestions: this.suggestions, rate: given?.rate ?? null },
      chosen => (chosen === 'custom' ? this.giveCustom(receiver) : this.give(receiver, chosen)),
    );
  };

  /** Beside the list, what is pressed goes to whoever is marked in it. */
  private withFocus = (run: (receiver: Receiver) => void) => {
    // After a typed amount the focus is null, so a receiver has to be pressed before the next
    // rate.
    const { focus } = this.state;
    if (focus) run(focus);
    else this.dialogComponent.current?.present({ title: texts.tip_choose_required });
  };

  handleAdvanceContinue = () => {
    // A gift for the team is taken out before the lines are made if the team cannot be tipped.
    const gifts = this.canTipTeam ? this.state.gifts : { ...this.state.gifts, team: null };
    this.answer(linesOfGifts(gifts, this.users, this.params.currency));
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  /** Read from a metre away, and hit while standing. */
  private get isLarge() {
    // The shorter side decides, so turning the device changes nothing: 960 by 600 is large, 960 by
    // 599 is not.
    const { width, height } = Dimensions.get('window');
    return facesCustomer() && Math.min(width, height) >= LARGE_FROM;
  }

  /**
   * Both modes use it and differ in the handlers. In the advanced mode the button for no tip is
   * left out, because the bar at the bottom has it under the same test id. `selected` is not
   * passed, so these tiles have no pressed state.
   */
  private renderAmounts(onRate: (rate: number) => void, onCustom: () => void) {
    const { currency, subtotal } = this.params;
    const button = this.isLarge && this.styles.button_large;
    const look = { inverse: true, style: button, buttonStyle: button };
    return (
      <View style={this.styles.amounts}>
        <Text style={this.styles.question_text} accessibilityRole="header">
          {texts.tip_how_much}
        </Text>
        <RateTiles
          suggestions={this.suggestions}
          base={subtotal}
          currency={currency}
          onPress={onRate}
          large={this.isLarge}
          testID="tip-rate"
        />
        {this.showsCustom && (
          <ButtonComponent {...look} title={texts.tip_custom} onPress={onCustom} testID="tip-custom" />
        )}
        {!this.isAdvanceMode && (
          <ButtonComponent {...look} title={texts.tip_not_tip} onPress={this.handleOnPressNoTip} testID="tip-no-tip" />
        )}
      </View>
    );
  }

  private renderPeople() {
    const { chosen, focus, gifts } = this.state;
    const { users, isWide } = this;
    if (!this.isAdvanceMode)
      return (
        <ClassicTips
          users={users}
          chosen={chosen}
          wide={isWide}
          onPress={this.handleOnPressProfessional}
          onPressTeam={this.canTipTeam ? this.handleOnPressTeam : undefined}
        />
      );
    // On a narrow screen no row is marked, as the sheet names the receiver.
    return (
      <AdvancedTips
        users={users}
        team={this.canTipTeam ? this.teamName : null}
        gifts={gifts}
        focus={isWide ? focus : null}
        selfId={application().getUser()?.id ?? null}
        currency={this.params.currency}
        onPress={this.handleOnPressReceiver}
      />
    );
  }

  /** Somebody who thanks after a visit sees whom. */
  private renderThanked() {
    // Shown where there is no choice. Of several preselected people the first is seen; in the
    // professional mode, or with nobody chosen, there is nothing.
    const [person] = this.state.chosen;
    if (application().isApplicationModeProfessional() || !person) return null;
    return (
      <View style={this.styles.thanked}>
        <AvatarComponent size={96} source={person.getDisplayImage()} initials={person.getInitials()} />
        <Text style={this.styles.thanked_name}>{person.getDisplayName()}</Text>
      </View>
    );
  }

  private renderBody() {
    const { isWide, isAdvanceMode } = this;
    // In the advanced mode a rate or a typed amount needs a marked receiver, so both handlers go
    // through `withFocus`.
    const amounts = isAdvanceMode
      ? this.renderAmounts(
          rate => this.withFocus(receiver => this.give(receiver, rate)),
          () => this.withFocus(receiver => this.giveCustom(receiver)),
        )
      : this.renderAmounts(this.handleOnPressTip, this.handleOnPressCustomTip);
    // Who served is known in most cases, so the amounts come first to the eye.
    if (isWide && this.hasChoice)
      return (
        <View style={this.styles.columns}>
          <ScrollView style={this.theme.flex_1} contentContainerStyle={!isAdvanceMode && this.styles.column}>
            {this.renderPeople()}
          </ScrollView>
          <ScrollView style={this.theme.flex_1} contentContainerStyle={this.styles.column}>
            {amounts}
          </ScrollView>
        </View>
      );
    // One column for the rest. The advanced mode gets here on narrow screens alone and shows just
    // the list, because its amounts are in the sheet.
    return (
      <ScrollView
        style={this.theme.flex_1}
        contentContainerStyle={[
          this.theme.tablet_center,
          !isAdvanceMode && this.styles.column,
          this.params.isByGuest && this.styles.column_alone,
        ]}
      >
        {this.hasChoice ? this.renderPeople() : this.renderThanked()}
        {!isAdvanceMode && amounts}
      </ScrollView>
    );
  }

  override render() {
    const { currency, subtotal } = this.params;
    // Made anew from the gifts at each rendering, so the sum on the button follows them; without
    // lines the button is disabled.
    const given = linesOfGifts(this.state.gifts, this.users, currency);
    const amount = formatAmount(
      currency,
      sumOf(given, tip => tip.amount),
    );
    // Both sheets are rendered in either mode, so their refs are filled before a press needs them.
    // A subtotal of 0 leaves the title empty.
    return this.frame(
      {
        title: subtotal ? `${texts.word_subtotal} ${formatAmount(currency, subtotal)}` : '',
        back: true,
        backTestID: 'tip-close',
      },
      <View style={this.theme.flex_1}>
        {this.renderBody()}
        {this.isAdvanceMode && (
          <ActionBar
            main={{
              title: given.length ? fillText(texts.tip_confirm, { amount }) : texts.tip_add_tip,
              disabled: !given.length,
              onPress: this.handleAdvanceContinue,
              testID: 'tip-advance-continue',
            }}
            other={{ title: texts.tip_not_tip, onPress: this.handleOnPressNoTip, testID: 'tip-no-tip' }}
          />
        )}
        <TipConfirmationSelectorComponent ref={this.confirmation} />
        <TipRateSelectorComponent ref={this.rates} showCustom={this.showsCustom} />
      </View>,
    );
  }
}

export default withAppearance(TipView, styles);
