/*
 * Reads the memberships a customer holds with one seller, together with the plans on sale there,
 * and turns both into list rows. The seller is a shop or, without one, a professional. What is
 * read goes straight into the rows, whose presses lead to enrolment, to a held membership or to
 * entering a shared code; the last two are left to callbacks of the screen.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { SubscriptionsApi } from '@/api/subscriptions';
import MembershipCardComponent from '@/features/subscriptions/MembershipCardComponent';
import { getSubscriptionStatusAttributes } from '@/foundation/captions/subscriptionAttributes';
import { finding } from '@/foundation/texts/consumers/finding';
import { textsOf } from '@/foundation/texts/Localization';
import { sharing } from '@/foundation/texts/sharing';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import type { Subscription } from '@/models/subscriptions/Subscription';
import { HELD_STATUSES, type SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import type { Row } from '@/ui/lists/RowComponent';
import SpaceComponent from '@/ui/parts/SpaceComponent';
import CardRow from './CardRow';
import { openMembership } from './openMembership';

const texts = textsOf(finding, sharing);
/**
 * A function, so the manager is looked up at each use and not while the module loads.
 */
const application = () => ApplicationManager.getInstance();

export interface Memberships {
  held: SubscriptionSubscriber[];
  /** Those on sale, held or not. */
  plans: Subscription[];
}

/** What she holds there, and what is sold; a shop without memberships is not asked. */
export async function readMemberships(business: Business | null, professional: User | null): Promise<Memberships> {
  // The business wins when both are given; the professional then plays no part in the requests or
  // the filter below.
  const seller = business ?? professional;
  if (seller?.entityMeta?.allowedSubscriptions !== true) return { held: [], plans: [] };
  const api = ConnectionManager.getInstance(SubscriptionsApi, SubscriptionCodesApi);
  const me = application().getUser()?.id ?? null;
  const isAtWork = application().isApplicationModeProfessional();
  // The three requests run side by side, and if one fails the whole read fails. Plans are asked
  // for by id at work and by code otherwise, with only one of the two sellers filled in.
  const [own, shared, plans] = await Promise.all([
    api.retrieveUserSubscribed(me, HELD_STATUSES),
    api.retrieveSubscriptionSubscriberShared(me),
    isAtWork
      ? api.retrieveSubscriptions(business ? null : seller.id, business?.id ?? null)
      : api.retrieveSubscriptionsPublic(business ? null : seller.code, business?.code ?? null),
  ]);
  // The requests for held memberships name no seller, so the answers are narrowed to this one
  // here.
  const isFromHere = ({ subscription }: SubscriptionSubscriber) =>
    business ? subscription?.businessId === business.id : subscription?.userId === seller.id;
  // Her own come first, then the shared ones; a share without a membership adds nothing.
  const all = [...own, ...shared.flatMap(({ subscriptionSubscriber }) => subscriptionSubscriber ?? [])];
  // Each plan is given the shop it was read for, since the plans are later serialized for
  // enrolment on their own. For a professional that is null.
  return { held: all.filter(isFromHere), plans: plans.map(plan => plan.copyWith({ business })) };
}

interface Ways {
  navigation: Navigation;
  use: (membership: SubscriptionSubscriber) => void;
  /** With the code of a member who shares hers. */
  enter: () => void;
}

/**
 * Each half appears only if it has something to show: with nothing held and nothing on sale the
 * result is an empty list, and the entry for a shared code comes only along with plans.
 */
export function membershipRows({ held, plans }: Memberships, { navigation, use, enter }: Ways, style: object): Row[] {
  const join = () =>
    navigate(navigation, Screens.SUBSCRIPTION_ENROLL, {
      subscriptionsSerialized: plans.map(plan => plan.getSerialized()),
    });
  // The subtitle joins licence plates and a last word with dots: two plates and a payment due give
  // "plate · plate · status". Missing plates are filtered out, so no stray dot remains.
  const cards = held.map(
    one =>
      new CardRow({
        title: one.subscription?.name ?? '',
        subtitle: [
          ...one.getVehicles().map(({ licensePlate }) => licensePlate),
          one.isOwed() ? getSubscriptionStatusAttributes(one.status).text : texts.subscriptions_membership_use,
        ]
          .filter(Boolean)
          .join(' · '),
        icon: 'account-convert-outline',
        iconSize: 30,
        // "use" is reached only if the membership is neither owed nor paused; otherwise its page
        // opens.
        onPress: () => openMembership(navigation, one, use),
        testID: `membership-use-${one.id}`,
      }),
  );
  return [
    ...(held.length ? [new SimpleHeaderComponent({ title: texts.subscriptions_subscribed, style })] : []),
    ...cards,
    ...(plans.length
      ? [
          new SpaceComponent({ height: 24 }),
          new MembershipCardComponent({ onPress: join, testID: 'membership-join' }),
          new SpaceComponent({ height: 12 }),
          new CardRow({
            title: texts.sharing_join,
            subtitle: texts.sharing_join_text,
            icon: 'account-multiple-outline',
            iconSize: 30,
            onPress: enter,
            testID: 'membership-enter',
          }),
        ]
      : []),
  ];
}
