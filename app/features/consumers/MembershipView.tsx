import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { SubscriptionsApi } from '@/api/subscriptions';
import { MemberBenefits } from '@/features/subscriptions/MemberBenefits';
import MemberPayment from '@/features/subscriptions/MemberPayment';
import MemberStanding from '@/features/subscriptions/MemberStanding';
import SubscriptionQRComponent from '@/features/subscriptions/SubscriptionQRComponent';
import { VehicleFacts } from '@/features/subscriptions/VehicleFacts';
import { textsOf } from '@/foundation/texts/Localization';
import { membership } from '@/foundation/texts/membership';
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
import { openShopPage } from './shop';

const texts = textsOf(membership);

interface Params {
  subscriptionSubscriberSerialized: SubscriptionSubscriberSerialized;
}

const PADDED = { paddingHorizontal: 24 };
const me = () => ApplicationManager.getInstance().getUser()?.id ?? null;

/** A membership for whoever holds it: what it gives, how it is paid, and the way out of it. */
class MembershipView extends RecordSummary<SubscriptionSubscriber, ScreenProps<Params>> {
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

  protected override begin() {
    return this.props.route.params?.subscriptionSubscriberSerialized?.deserialize() ?? null;
  }

  fetch() {
    const api = ConnectionManager.getInstance(SubscriptionsApi);
    return api.retrieveSubscriptionSubscribed(me(), this.begin()?.id ?? null);
  }

  protected override actions({ status, id }: SubscriptionSubscriber): RecordAction<SubscriptionSubscriber>[] {
    if (status === Status.CANCELED || status === Status.MARKED_CANCELLATION) return [];
    const leave = async () => {
      await ConnectionManager.getInstance(SubscriptionCodesApi).cancelSubscriptionSubscriber(me(), id);
      await ApplicationManager.getInstance().loadUser();
    };
    const ask = status === Status.ACTIVE ? texts.membership_leave_question : texts.membership_leave_now_question;
    return [{ title: texts.membership_leave, icon: 'cancel', destructive: true, ask, remove: leave }];
  }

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
      { side: true, body: this.renderPayment(member) },
      { side: true, body: <VehicleFacts vehicles={member.getVehicles()} /> },
      { body: <MemberBenefits member={member} /> },
    ];
  }

  override renderData(member: SubscriptionSubscriber) {
    const pay = {
      title: texts.membership_pay,
      onPress: () => this.payment.current?.pay(),
      testID: 'membership-pay',
    };
    const show = {
      title: texts.membership_code,
      onPress: () => this.code.current?.present(member),
      testID: 'membership-code-show',
    };
    return (
      <>
        {super.renderData(member)}
        {member.status !== Status.CANCELED && <ActionBar main={member.isOwed() ? pay : show} />}
        <SubscriptionQRComponent ref={this.code} />
      </>
    );
  }
}

export default withAppearance(MembershipView);
