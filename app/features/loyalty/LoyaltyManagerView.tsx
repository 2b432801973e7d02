/*
 * Shows the loyalty programme of a house: its earning rules, expiry, credit rate and rewards, or a
 * card that invites the user to add one. The fetch keeps one programme, and the sections and the
 * menu are both built from it. Programmes and rewards are edited on their own screens, which get
 * the model in serialized form, while restarting, deleting and the popup switch go through act.
 * One permission check decides whether the means to change things are offered. A changed reward
 * comes back as an event, which loads the data again.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { LoyaltyApi } from '@/api/loyalty';
import { EventAction, EventManager } from '@/foundation/EventManager';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { loyalties } from '@/foundation/texts/loyalties';
import { loyalty as loyaltyTexts } from '@/foundation/texts/loyalty';
import { EntityOptionReference } from '@/models/accounts/EntityOption';
import { toAmount } from '@/models/amounts';
import { Loyalty } from '@/models/loyalty/Loyalty';
import { LoyaltyReward } from '@/models/loyalty/LoyaltyReward';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { updateEntityOption } from '@/shell/session/optionEdits';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { Overview, type OverviewSection } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import FactRow from '@/ui/lists/FactRow';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import LoyaltyRewardComponent from './LoyaltyRewardComponent';

/**
 * Keys of both groups are used below, such as loyalties_title from one and loyalty_rewards_header
 * from the other, so they are joined into one object.
 */
const texts = textsOf(loyalties, loyaltyTexts);

/** A house has one programme, or none. */
interface Data {
  programme: Loyalty | null;
}

/** What customers get for coming back, and what that buys. */
class LoyaltyManagerView extends Overview<Data> {
  /**
   * The const assertion keeps the event name a literal type instead of widening it to string.
   */
  about() {
    return {
      name: 'LoyaltyManagerView',
      title: texts.loyalties_title,
      testID: 'loyalty-manager',
      event: 'LOYALTY_CHANGED',
    } as const;
  }

  /**
   * Rewards have an event of their own, apart from the one named in about, so it needs its own
   * listener. Without it, a reward saved on the detail screen would leave the list here as it was.
   * The super call has to stay, or the mounting work of the base class is lost.
   */
  override componentDidMount() {
    super.componentDidMount();
    this.listen('LOYALTY_REWARD_CHANGED', () => this.loadData(true));
  }

  async fetch({ userId, businessId }: Owner) {
    // The default applies when the list is empty, so [] gives null. Of a longer list the first
    // programme is taken and the others are ignored.
    const [programme = null] = await ConnectionManager.getInstance(LoyaltyApi).retrieveLoyalties(userId, businessId);
    return { programme };
  }

  /**
   * Being a getter, this asks for the permission at each use instead of keeping an answer from
   * when the screen was made.
   */
  private get mayManage() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /**
   * Null means a new programme: a fresh Loyalty is serialized in its place, so one detail screen
   * serves both adding and editing.
   */
  private edit = (programme: Loyalty | null) =>
    navigate(this.props.navigation, Screens.LOYALTY_DETAIL, {
      loyaltySerialized: (programme ?? new Loyalty()).getSerialized(),
    });

  /**
   * Takes a saved reward from a row as well as the unsaved one made by renderRewards. As an arrow
   * function it keeps its this when it is handed to the rows as onPress.
   */
  private openReward = (reward: LoyaltyReward) =>
    navigate(this.props.navigation, Screens.LOYALTY_REWARD_DETAIL, { loyaltyRewardSerialized: reward.getSerialized() });

  /**
   * Asks first, and calls go after the positive button is pressed. The owner is read when the
   * dialog opens, so the request concerns that owner even if the session changes before the
   * answer. Without an owner no dialog appears. The done callback is passed on to act together
   * with the request.
   */
  private confirm(title: string, act: string, go: (owner: Owner) => Promise<unknown>, done: () => void) {
    const owner = session().getOwner();
    if (!owner) return;
    this.dialogComponent.current?.present({
      title,
      buttonPositiveTitle: act,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => this.act('LoyaltyManagerView/confirm', () => go(owner), done),
    });
  }

  protected override menu(): Action[] {
    // Until data is there the optional chain gives undefined, which leaves the menu empty just as
    // a missing programme or permission does.
    const programme = this.state.data?.programme;
    if (!programme || !this.mayManage) return [];
    const client = ConnectionManager.getInstance(LoyaltyApi);
    return [
      { title: texts.loyalties_edit, icon: 'pencil-outline', onPress: () => this.edit(programme) },
      {
        title: texts.loyalties_restart,
        icon: 'restart',
        destructive: true,
        // The id comes from the programme that was on screen when the menu was built. Its outcome
        // is told by a toast.
        onPress: () =>
          this.confirm(
            texts.loyalties_restart_confirm,
            texts.loyalties_restart,
            ({ userId, businessId }) => client.restartLoyalty(userId, businessId, programme.id),
            () => this.toastComponent.current?.present(texts.loyalties_restart_done, 'positive'),
          ),
      },
      {
        title: texts.word_delete,
        icon: 'trash-can-outline',
        destructive: true,
        // Removal is announced under the event name that about gives for this screen, with the
        // deleted programme as its payload, so that listeners can tell which one is gone.
        onPress: () =>
          this.confirm(
            texts.loyalties_delete_confirm,
            texts.word_delete,
            ({ userId, businessId }) => client.deleteLoyalty(userId, businessId, programme.id),
            () =>
              EventManager.getInstance().dispatchEvent('LOYALTY_CHANGED', {
                action: EventAction.DELETE,
                loyalty: programme,
              }),
          ),
      },
    ];
  }

  /**
   * Somebody without the permission gets the title alone, as the explaining text and the button
   * title are left undefined.
   */
  renderNothing() {
    return (
      <InfoCardComponent
        icon="star-plus-outline"
        title={texts.loyalties_empty_title}
        subtitle={this.mayManage ? texts.loyalties_empty_text : undefined}
        buttonTitle={this.mayManage ? texts.loyalties_add : undefined}
        onPress={() => this.edit(null)}
        testID="loyalty-manager-empty"
        buttonTestID="loyalty-manager-empty-add"
      />
    );
  }

  renderRules(programme: Loyalty) {
    const currency = session().getCurrency();
    // The expiry row tests days for truth, so null and 0 both read as never, while 365 is filled
    // into the text as "365".
    const { pointsExpirationDays: days, pointsCreditEnabled, pointsCreditPoints, pointsCreditAmount } = programme;
    // Rates may be null, so they pass through toAmount first; the result is made a string because
    // formatNumber is given text.
    const points = (value: number | null) => formatNumber(String(toAmount(value)), currency);
    // Built whether or not credit is on, and shown just when pointsCreditEnabled is true. With 100
    // points and an amount of 5, the text gets the formatted 100 and the formatted 5.
    const rate = fillText(texts.loyalties_points_credit_rate, {
      points: points(pointsCreditPoints),
      amount: formatAmount(currency, pointsCreditAmount),
    });
    // The label of the third row contains one formatted unit of the currency, because pointsTotal
    // is a rate per unit: a value of 2 reads as 2 points for each unit spent. The switch takes its
    // position from the entity option and not from the programme, and a missing option counts as
    // off.
    return (
      <>
        <Section title={texts.loyalties_earning}>
          <FactRow
            icon="account-arrow-right"
            label={texts.loyalties_points_visit_label}
            value={points(programme.pointsVisit)}
            strong
          />
          <FactRow
            icon="clipboard-list"
            label={texts.loyalties_points_order_label}
            value={points(programme.pointsOrder)}
            strong
          />
          <FactRow
            icon="calculator-variant"
            label={fillText(texts.loyalties_points_total_label, { unit: formatAmount(currency, 1) })}
            value={points(programme.pointsTotal)}
            strong
            testID="loyalty-manager-total"
          />
        </Section>
        <Section>
          <FactRow
            label={texts.loyalties_points_expiration_label}
            value={
              days
                ? fillText(texts.loyalties_points_expiration_days, { days: String(days) })
                : texts.loyalties_points_expiration_never
            }
          />
          <FactRow
            label={texts.loyalties_points_credit_title}
            value={pointsCreditEnabled ? rate : texts.loyalties_points_credit_off}
          />
        </Section>
        {this.mayManage && (
          <Section>
            <SwitchRowComponent
              title={texts.loyalty_popup_switch}
              subtitle={texts.loyalty_popup_switch_text}
              active={ApplicationManager.getInstance().getEntityOption()?.loyaltyPopup === true}
              onChange={this.tell}
              testID="loyalty-manager-tell"
            />
          </Section>
        )}
      </>
    );
  }

  /** Saves itself, as settings do. */
  private tell = (active: boolean) => {
    // The owner is read when the switch is used; without one, nothing is sent.
    const owner = session().getOwner();
    if (!owner) return;
    // The position of the switch is read from ApplicationManager during render and is no part of
    // this screen's state, so forceUpdate is needed to have it read again.
    this.act(
      'LoyaltyManagerView/tell',
      () => updateEntityOption(owner.userId, owner.businessId, EntityOptionReference.LOYALTY_POPUP, active),
      () => this.forceUpdate(),
    );
  };

  /**
   * A programme may come without a list of rewards, which is treated like an empty one.
   */
  renderRewards({ id, loyaltyRewards }: Loyalty) {
    const rewards = loyaltyRewards ?? [];
    // The new reward must carry the id of its programme, since the detail screen takes loyaltyId
    // from the reward when it builds its request.
    const add = () => this.openReward(new LoyaltyReward().copyWith({ loyaltyId: id }));
    // The header can be pressed to add a reward when the user may manage. The rows open their
    // reward for everybody, and the detail screen decides about saving.
    return (
      <Section
        title={texts.loyalty_rewards_header}
        onPress={this.mayManage ? add : undefined}
        bare={!rewards.length}
        testID="loyalty-manager-add-reward"
      >
        {rewards.map(reward => (
          <LoyaltyRewardComponent
            key={reward.id}
            reward={reward}
            onPress={this.openReward}
            testID="loyalty-manager-reward"
          />
        ))}
        {!rewards.length && (
          <EmptySectionComponent icon="gift-outline" title={texts.loyalty_rewards_empty_text} style={this.theme.mh24} />
        )}
      </Section>
    );
  }

  /**
   * Without a programme the card stands alone. Otherwise the rules are marked as the side part and
   * the rewards form the other section.
   */
  sections({ programme }: Data): OverviewSection[] {
    if (!programme) return [{ body: this.renderNothing() }];
    return [{ side: true, body: this.renderRules(programme) }, { body: this.renderRewards(programme) }];
  }
}

export default withAppearance(LoyaltyManagerView);
