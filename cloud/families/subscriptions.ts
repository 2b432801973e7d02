/*
 * Connects the membership plans of a business, and all that concerns those who join, with the REST
 * layer. A table maps named routes to answers and wraps them in guards that say who may call them
 * and, for customers, which fields are declared for the reply. Plans and activities are described
 * here as resources, and their lists go through listOf with those same descriptions, so that a
 * route and its resource compose rows alike. Joining, charging, codes and recoveries are done by
 * the neighbouring modules and are plugged in here. Ending a plan sets a flag on its row, which
 * the lists for customers and for staff then read differently.
 */
import { Subscription } from '@/models/subscriptions/Subscription';
import { SubscriptionActivity } from '@/models/subscriptions/SubscriptionActivity';
import { SubscriptionCode } from '@/models/subscriptions/SubscriptionCode';
import { SubscriptionRecovery } from '@/models/subscriptions/SubscriptionRecovery';
import { SubscriptionShare } from '@/models/subscriptions/SubscriptionShare';
import { HELD_STATUSES } from '@/models/subscriptions/SubscriptionSubscriber';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import type { Family } from '../rest/family';
import type { Row } from '../rest/records';
import { listOf, type Resource, singleOf } from '../rest/resources';
import { done, shown } from '../rest/shown';
import { type Answer, atWork, byCustomerToo, byManager, byStaff, inLauncher } from '../rest/who';
import { changeCard, requestPayment } from './subscriptions/charges';
import { issueCode, letIn, verifyMembership } from './subscriptions/codes';
import { edit, end, enrol, pause, resume } from './subscriptions/enrolment';
import { insightsOf } from './subscriptions/insights';
import { countMembers, members, readMembers, searchMembers } from './subscriptions/lists';
import { activityComposer } from './subscriptions/members';
import * as own from './subscriptions/own';
import { planView, preparePlan } from './subscriptions/plans';
import { countPayers, passOnPrice } from './subscriptions/prices';
import * as recoveries from './subscriptions/recoveries';

/** What is read before anybody joins. */
const planFields = shown(
  'id name description price currency frequency trialDays maxUse maxDailyUse vehicleRequired userId businessId',
  { items: own.benefitFields },
);

/**
 * Serves the managers' resource as well as both lists of plans below, so a change to how rows are
 * composed here shows in all three.
 */
const plans: Resource = {
  model: Subscription,
  besides: { subscriptionTaxIds: 'numbers', subscriptionTagIds: 'numbers' },
  list: 'subscriptions',
  public: planFields,
  // Has the stored plan and the coming one at hand together, which is what passOnPrice needs: once
  // the new values are saved, the old price can no longer be read from the row.
  prepare: (call, sent) => {
    const { records, owner } = call;
    const plan = preparePlan(call, sent);
    // A new plan is sent without an id, so there is no old row and no price to pass on.
    const old = sent.id ? records.getOwn(owner, 'subscriptions', sent.id) : null;
    // The merge fills in what the prepared plan leaves out. If that held a new name but no price,
    // an old price of 30 would stand on both sides and not look like a change.
    if (old) passOnPrice(records, owner, old, { ...old, ...plan });
    return plan;
  },
  // Takes the call first and then one row at a time. The number of payers is added here and not by
  // planView, so the reply of endPlan goes without it.
  compose:
    ({ records, owner }) =>
    row => ({ ...planView(records, owner, row), payers: countPayers(records, owner, row) }),
  // From the first plan on, tills look for members.
  changed: call => {
    const meta = singleOf(call, 'entity-meta');
    // Also covers a flag that was never set. Once it is true, later changes to plans write
    // nothing, and nothing here sets it back when the last plan ends.
    if (meta.allowedSubscriptions !== true) call.records.update(meta, { allowedSubscriptions: true });
  },
};

/**
 * A log to look at: newest first, 25 to a page, and it can be narrowed to one customer.
 */
const activities: Resource = {
  model: SubscriptionActivity,
  list: 'subscriptionsActivities',
  readOnly: true,
  filters: ['requestCustomerId'],
  order: ['-createdAt'],
  page: 25,
  compose: ({ records, owner }) => activityComposer(records, owner),
};
/**
 * The named route and the resource share one description, and with it the filter, the order and
 * the page size.
 */
const readActivities: Answer = call => listOf(call, 'subscription-activities', activities);

/** Those that are sold. */
const readPlans: Answer = call => listOf(call, 'subscriptions', plans, { where: { isEnded: { not: [true] } } });

/** Whoever asks for them gets those as well that are sold no more, and that somebody still has. */
const readPlansAtWork: Answer = call => {
  // Just the exact text 'true' widens the list; without the parameter, or with 'false' or '1', the
  // answer is the plans that are sold.
  if (call.query.get('held') !== 'true') return readPlans(call);
  const { records, owner } = call;
  const isStillHeld = ({ id }: Row) =>
    records.count('subscribers', owner, { where: { subscriptionId: id, status: HELD_STATUSES } }) > 0;
  // Subscribers are counted for ended plans alone, since a plan on sale stays in anyway. With A on
  // sale, B ended but held by one member, and C ended and held by nobody, A and B remain. A plan
  // that never had isEnded set counts as sold, as it does in readPlans.
  const inUse = records.list('subscriptions', owner).filter(plan => !plan.isEnded || isStillHeld(plan));
  // Goes back through listOf with the ids instead of returning the rows, so that these plans are
  // composed like those of readPlans.
  return listOf(call, 'subscriptions', plans, { where: { id: inUse.map(({ id }) => id) } });
};

/** Nobody can join any more, and whoever has joined stays. */
const endPlan: Answer = ({ records, owner, params }) => {
  // Looks among the plans of this owner, so the id of another business's plan ends nothing; if
  // none is found, the update is skipped.
  const plan = records.getOwn(owner, 'subscriptions', params.subscriptionId);
  // The row has to stay, because subscribers point to it by subscriptionId and a renewal still
  // takes its name from there.
  return plan && planView(records, owner, records.update(plan, { isEnded: true }));
};

/**
 * What a customer is shown of the price before she joins; taxes and coupons have field lists of
 * their own, apart from those of the totals.
 */
const totalsFields = shown('subtotal discount tax total firstPaymentAt', {
  taxDetails: shown('id name rate fixed amount category'),
  relatedCoupons: shown('id name'),
});

/** Tills know a member who stands there; who all the others are is for those who see the customers. */
const amongCustomers = <Declared extends Parameters<typeof inLauncher>[1]>(declared: Declared): Declared =>
  inLauncher([Permission.LAUNCHER_CUSTOMERS], declared);

/** The membership plans that are sold, and who has joined. */
export const subscriptions: Family = {
  models: {
    'subscription-recoveries': SubscriptionRecovery,
    'subscription-shares': SubscriptionShare,
    'subscription-codes': SubscriptionCode,
  },
  rules: {
    'GET SUBSCRIPTION_BUSINESS_RETRIEVE': byStaff(readPlansAtWork),
    'GET SUBSCRIPTION_BUSINESS_RETRIEVE_PUBLIC': byCustomerToo({ subscriptions: planFields }, readPlans),
    'DELETE SUBSCRIPTION_BUSINESS_DELETE': byManager(endPlan),
    'POST SUBSCRIPTION_USER_SUBSCRIBE_PREVIEW': byCustomerToo(totalsFields, own.previewOwn),

    'GET SUBSCRIPTION_BUSINESS_SUBSCRIBER_RETRIEVE': byStaff(readMembers),
    'GET SUBSCRIPTION_BUSINESS_SUBSCRIBER_ADVANCED_SEARCH': atWork(byStaff(searchMembers)),
    'GET SUBSCRIPTION_BUSINESS_SUBSCRIBER_COUNT': byStaff(countMembers),
    'GET SUBSCRIPTION_BUSINESS_SUBSCRIBER_ACTIVITY': byStaff(readActivities),
    'GET BUSINESS_STATS_SUBSCRIPTIONS': amongCustomers(byStaff(insightsOf)),
    'POST SUBSCRIPTION_BUSINESS_SUBSCRIBER_OPERATOR_CREATE': byStaff(enrol),
    'PUT SUBSCRIPTION_BUSINESS_SUBSCRIBER_UPDATE': byStaff(edit),
    'PUT SUBSCRIPTION_BUSINESS_SUBSCRIBER_PAUSE': byStaff(pause),
    'PUT SUBSCRIPTION_BUSINESS_SUBSCRIBER_RESUME': byStaff(resume),
    'DELETE SUBSCRIPTION_BUSINESS_SUBSCRIBER_DELETE': byManager(Permission.ORDER_CANCEL, end),

    'POST SUBSCRIPTION_BUSINESS_MEMBERSHIP_VERIFY': byStaff(verifyMembership),
    'POST SUBSCRIPTION_BUSINESS_SUBSCRIBER_VERIFY': atWork(byStaff(letIn)),
    'POST SUBSCRIPTION_USER_SUBSCRIBER_CODE': atWork(
      byCustomerToo(
        shown('id subscriptionSubscriberId subscriptionSubscriberDetailId code barcode expiresAt'),
        issueCode,
      ),
    ),

    'GET SUBSCRIPTION_USER_SUBSCRIBED': byCustomerToo({ subscriptionsSubscribers: own.ownFields }, own.readOwn),
    'GET SUBSCRIPTION_USER_SUBSCRIBEB_GET': byCustomerToo(own.ownFields, own.readOne),
    'POST SUBSCRIPTION_USER_SUBSCRIBE': byCustomerToo(own.ownFields, own.subscribe),
    'DELETE SUBSCRIPTION_USER_SUBSCRIBEB_CANCEL': byCustomerToo(done, own.leave),
    'PUT SUBSCRIPTION_USER_UPDATE_PAYMENT_METHOD': byCustomerToo(done, changeCard),
    'POST SUBSCRIPTION_USER_REQUEST_PAYMENT': byCustomerToo(done, requestPayment),
    'POST SUBSCRIPTION_SHARE_GENERATE': byCustomerToo(own.shareFields, own.invite),
    'GET SUBSCRIPTION_SHARE_RETRIEVE': byCustomerToo({ subscriptionsShares: own.shareFields }, own.readShares),
    'PUT SUBSCRIPTION_SHARE_UPDATE': byCustomerToo(own.shareFields, own.withdrawShare),
    'POST SUBSCRIPTION_SHARE_CONFIRM': byCustomerToo(own.shareFields, own.acceptShare),
    'GET SUBSCRIPTION_SHARE_SUBSCRIBED': byCustomerToo({ subscriptionsShares: own.shareFields }, own.readSharedWithMe),

    'POST SUBSCRIPTION_USER_RECOVERY': byCustomerToo(recoveries.recoveryFields, recoveries.request),
    'GET SUBSCRIPTION_USER_RECOVERY_REQUESTED': byCustomerToo(
      { subscriptionsRecoveries: recoveries.recoveryFields },
      recoveries.readRequested,
    ),
    'GET SUBSCRIPTION_BUSINESS_RECOVERY_PENDING': amongCustomers(byStaff(recoveries.readPending)),
    'GET SUBSCRIPTION_BUSINESS_RECOVERY_DETAIL': amongCustomers(byStaff(recoveries.readRecovery)),
    'POST SUBSCRIPTION_BUSINESS_RECOVERY_DECLINE': byManager(recoveries.decline),
    'POST SUBSCRIPTION_BUSINESS_RECOVERY_SUBSCRIPTION': byManager(recoveries.approve),
  },
  resources: {
    subscriptions: byManager(plans),
    subscribers: amongCustomers(byStaff(members)),
    'subscription-activities': amongCustomers(byStaff(activities)),
  },
};
