/*
 * Shows one membership and lets its holder pay, show its code, share it or leave it. The route's
 * params supply the first record and the id for fetch; related then adds the shares, and sections
 * and actions turn record and state into what is seen. What may be done depends on isShared and on
 * the status: a person who uses somebody else's membership gets neither payment nor shares nor a
 * way out. Changes go through act, and reload the data when they are done, so the screen shows
 * what the server holds.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { SubscriptionsApi } from '@/api/subscriptions';
import { MemberBenefits } from '@/features/subscriptions/MemberBenefits';
import MemberPayment from '@/features/subscriptions/MemberPayment';
import MemberStanding from '@/features/subscriptions/MemberStanding';
import SubscriptionQRComponent from '@/features/subscriptions/SubscriptionQRComponent';
import { VehicleFacts } from '@/features/subscriptions/VehicleFacts';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { membership } from '@/foundation/texts/membership';
import { sharing } from '@/foundation/texts/sharing';
import { type SubscriptionShare, SubscriptionShareStatus } from '@/models/subscriptions/SubscriptionShare';
import {
  SubscriptionSubscriberStatus as Status,
  type SubscriptionSubscriber,
  type SubscriptionSubscriberSerialized,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type RecordAction, RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import Section from '@/ui/parts/Section';
import BusinessOrderComponent from './BusinessOrderComponent';
import { MembershipShares } from './MembershipShares';
import { openShopPage } from './shop';

const texts = textsOf(membership, sharing);

interface Params {
  subscriptionSubscriberSerialized: SubscriptionSubscriberSerialized;
}

const PADDED = { paddingHorizontal: 24 };
/**
 * Read anew at each call rather than kept, so it follows the current session. Without a user it is
 * null, and isShared then treats a membership that has a userId as somebody else's.
 */
const me = () => ApplicationManager.getInstance().getUser()?.id ?? null;
const codes = () => ConnectionManager.getInstance(SubscriptionCodesApi);
/** Somebody else's, who lets her use it. */
const isShared = ({ userId }: SubscriptionSubscriber) => userId !== me();

/** A membership for whoever holds it: what it gives, how it is paid, and the way out of it. */
class MembershipView extends RecordSummary<
  SubscriptionSubscriber,
  ScreenProps<Params>,
  { shares: SubscriptionShare[] }
> {
  /**
   * Filled only while MemberPayment is mounted, which sections does for the member's own
   * membership alone; hence the optional call in renderData.
   */
  private payment = React.createRef<InstanceType<typeof MemberPayment>>();
  private code = React.createRef<InstanceType<typeof SubscriptionQRComponent>>();

  about() {
    return {
      name: 'MembershipView',
      title: texts.word_membership,
      testID: 'membership',
      event: 'SUBSCRIPTION_SUBSCRIBER_CHANGED',
      key: 'subscriptionSubscriber',
    } as const;
  }

  /**
   * Gives null when the screen was opened without a membership. fetch calls this again for the id,
   * so it must keep reading the params and not the state, which may hold no record yet.
   */
  protected override begin() {
    return this.props.route.params?.subscriptionSubscriberSerialized?.deserialize() ?? null;
  }

  protected override extra() {
    return { shares: [] };
  }

  fetch() {
    const api = ConnectionManager.getInstance(SubscriptionsApi);
    return api.retrieveSubscriptionSubscribed(me(), this.begin()?.id ?? null);
  }

  /**
   * Shares are asked for only by the owner. For anybody else the list keeps the empty start value
   * from extra, and MembershipShares draws nothing for an empty list.
   */
  protected override async related(_: Owner, member: SubscriptionSubscriber) {
    if (!isShared(member)) this.setState({ shares: await codes().retrieveSubscriptionShares(me(), member.id) });
  }

  /** Each code lets one person in. */
  private share = () =>
    this.act(
      'MembershipView/share',
      () => codes().generateSubscriptionShareCode(me(), this.state.data!.id),
      () => this.loadData(true),
    );

  /**
   * Two ids are at play: the one taken from the argument is the share's, the one from the state is
   * the membership's. Nothing is sent until the dialog is confirmed; then the share is set to
   * DECLINED and the data is loaded again, which refreshes the list.
   */
  private handleOnPressShare = ({ id }: SubscriptionShare) =>
    this.dialogComponent.current?.present({
      title: texts.sharing_stop,
      buttonPositiveTitle: texts.word_confirm,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.act(
          'MembershipView/handleOnPressShare',
          () => codes().updateSubscriptionShareCode(me(), this.state.data!.id, id, SubscriptionShareStatus.DECLINED),
          () => this.loadData(true),
        ),
    });

  /**
   * An empty list means no actions at all: for a shared membership, or one that is cancelled or
   * marked for it. An ACTIVE one can be shared and left; any other status, such as an unpaid one,
   * can be left but not shared.
   */
  protected override actions(member: SubscriptionSubscriber): RecordAction<SubscriptionSubscriber>[] {
    const { status, id } = member;
    if (isShared(member) || status === Status.CANCELED || status === Status.MARKED_CANCELLATION) return [];
    // The order matters: the user is loaded again after the cancellation has gone through, so that
    // the session reflects it. If cancelling fails, the second step does not run.
    const leave = async () => {
      await codes().cancelSubscriptionSubscriber(me(), id);
      await ApplicationManager.getInstance().loadUser();
    };
    const ask = status === Status.ACTIVE ? texts.membership_leave_question : texts.membership_leave_now_question;
    return [
      ...(status === Status.ACTIVE
        ? [{ title: texts.sharing_add, icon: 'account-plus-outline', onPress: this.share }]
        : []),
      { title: texts.membership_leave, icon: 'cancel', destructive: true, ask, remove: leave },
    ];
  }

  /**
   * The payment part has no dialog or request handling of its own here: it borrows this screen's
   * dialog and act, and asks for a reload through onChanged.
   */
  private renderPayment(member: SubscriptionSubscriber) {
    return (
      <MemberPayment
        ref={this.payment}
        member={member}
        navigation={this.props.navigation}
        ask={options => this.dialogComponent.current?.present(options)}
        act={(run, done) => this.act('MembershipView/payment', run, done)}
        onChanged={() => this.loadData(true)}
      />
    );
  }

  /**
   * A body may come out undefined or false, as for a membership without a business or a shared
   * one's payment; such an entry stays in the list with nothing to draw.
   */
  sections(member: SubscriptionSubscriber) {
    const business = member.subscription?.business;
    return [
      {
        side: true,
        body: business && (
          <Section>
            <BusinessOrderComponent
              business={business}
              style={PADDED}
              onPress={() => openShopPage(this.props.navigation, business)}
              testID="membership-shop"
            />
          </Section>
        ),
      },
      { side: true, body: <MemberStanding member={member} /> },
      { body: <MembershipShares shares={this.state.shares} onPress={this.handleOnPressShare} /> },
      { side: true, body: !isShared(member) && this.renderPayment(member) },
      { side: true, body: <VehicleFacts vehicles={member.getVehicles()} /> },
      { body: <MemberBenefits member={member} /> },
    ];
  }

  override renderData(member: SubscriptionSubscriber) {
    const pay = {
      title: texts.membership_pay,
      // The ref is read at the time of the press. This button is offered to the owner only, the
      // same condition under which sections includes the payment part.
      onPress: () => this.payment.current?.pay(),
      testID: 'membership-pay',
    };
    const show = {
      title: texts.membership_code,
      onPress: () => this.code.current?.present(member),
      testID: 'membership-code-show',
    };
    // Without its fee, or while it pauses, it has no code.
    const [isOwn, isOver] = [!isShared(member), member.status === Status.CANCELED || member.isPaused()];
    // What is owed comes first: the owner then gets the pay button, and somebody who shares gets
    // no bar, since she cannot pay. With nothing owed, both see the code button, unless the
    // membership is cancelled or paused. An owed and paused one therefore still offers payment to
    // its owner.
    const main = member.isOwed() ? isOwn && pay : !isOver && show;
    return (
      <>
        {super.renderData(member)}
        {main && <ActionBar main={main} />}
        <SubscriptionQRComponent ref={this.code} />
      </>
    );
  }
}

export default withAppearance(MembershipView);
