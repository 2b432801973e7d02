/*
 * Lists members page by page and narrows them by a status chip, a search text or a sheet of
 * filters. page() turns that state into one of three requests: the sheet goes before the search
 * text, the search text before the plain list, and the chip counts in all three. The first page
 * also refreshes the figures on the chips. Orders, news from colleagues and changed members renew
 * the pages, so rows and figures are read again together.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import { followColleagues } from '@/features/orders/followColleagues';
import { getSubscriptionStatusAttributes } from '@/foundation/captions/subscriptionAttributes';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { member } from '@/foundation/texts/member';
import { subscriptions } from '@/foundation/texts/subscriptions';
import type { Subscription } from '@/models/subscriptions/Subscription';
import {
  type SubscriptionSubscriber,
  SubscriptionSubscriberStatus,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { FilterField, FilterValues } from '@/ui/archetypes/FilterSheet';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import { searchMembers } from './findMemberships';
import MemberRow from './MemberRow';
import { getSubscriberDisplayIdentity } from './membershipHelpers';

const texts = textsOf(member, subscriptions);

interface Params {
  /** Only those who hold this one. */
  subscriptionId?: number | null;
}

/**
 * Holds the chip alone; null stands for the chip that shows everybody. The sheet's values are kept
 * apart, in state.advanced.
 */
interface Filter {
  status: SubscriptionSubscriberStatus | null;
}

interface Extra {
  /** How many members stand where, by status. */
  counts: Partial<Record<SubscriptionSubscriberStatus, number>>;
  /** What can be filtered by. */
  plans: Subscription[];
}

/** What the sheet of filters means for the server. */
function queryOf({ joined, statuses, subscriptionId, ...words }: FilterValues) {
  // Lists become one comma-separated text, so statuses ['A', 'B'] go out as 'A,B'. The range of
  // days is split into a start and an end, and it selects by creation date. Whatever was not
  // filled in stays undefined, and the remaining words pass under their own names.
  return {
    ...words,
    statuses: statuses?.join(),
    subscriptionId: subscriptionId?.join(),
    startCreatedAt: joined?.from,
    endCreatedAt: joined?.to,
    orderField: 'created_at',
    orderDirection: 'desc',
  };
}

/** Everybody who holds a membership, by name. */
class SubscriptionSubscriberListView extends PagedList<SubscriptionSubscriber, Filter, ScreenProps<Params>, Extra> {
  about() {
    return {
      name: 'SubscriptionSubscriberListView',
      title: texts.member_title,
      testID: 'subscription-subscribers',
      empty: texts.member_empty,
      emptyText: texts.member_empty_text,
      icon: 'account-box-multiple-outline',
      add: texts.member_new,
      event: 'SUBSCRIPTION_SUBSCRIBER_CHANGED',
      key: 'subscriptionSubscriber',
      table: true,
      lineFrom: 82,
    } as const;
  }

  protected override noFilter() {
    return { status: null };
  }
  /**
   * Until the requests answer there are no figures, so only the chip for everybody shows, and the
   * sheet has no plans to offer.
   */
  protected override extra() {
    return { counts: {}, plans: [] };
  }
  /**
   * Opened from one plan, the list starts filtered by it. The id becomes text in a list because
   * the plan choices in filterFields() use String(id) as their value: 12 gives ['12']. A missing
   * or null id sets no filter.
   */
  protected override given(): FilterValues {
    const { subscriptionId } = this.props.route.params ?? {};
    return subscriptionId ? { subscriptionId: [String(subscriptionId)] } : {};
  }

  override componentDidMount() {
    super.componentDidMount();
    // Somebody has paid, at this till or at another one.
    this.releases.add(followColleagues(() => this.pages.renew()));
    this.listen(EventType.ORDER_CHANGED, () => this.pages.renew());
    const owner = session().getOwner();
    if (!owner) return;
    // Read once when the screen mounts. The plans only fill a choice in the filter sheet, so a
    // failure is logged and the members still load.
    ConnectionManager.getInstance(SubscriptionsApi)
      .retrieveSubscriptions(owner.userId, owner.businessId)
      .then(plans => this.setState({ plans }))
      .catch(failure => error('SubscriptionSubscriberListView/loadSubscriptions', failure));
  }

  page(owner: Owner, from: number, limit: number) {
    const { search, filter, advanced } = this.state;
    // Only the first page, from 0, asks for the figures; scrolling on does not. The count is not
    // awaited, so rows need not wait for it, and it catches its own failure.
    if (!from) this.count(owner);
    // The chip as a list of one status, or an empty list when everybody is shown.
    const statuses = filter.status ? [filter.status] : [];
    // A chip replaces the statuses ticked in the sheet: with A and B ticked and chip A chosen,
    // only A is asked for. Without a chip the spread gets 0 and adds nothing, so the ticked ones
    // stand. The search text is not sent on this path.
    if (Object.keys(advanced).length)
      return searchMembers(owner, { ...queryOf({ ...advanced, ...(statuses.length && { statuses }) }), from, limit });
    // The typed text is sent trimmed as an id, not as a name. Spaces alone count as no search and
    // fall through to the plain list.
    if (search.trim()) return searchMembers(owner, { id: search.trim(), statuses: statuses.join(), from, limit });
    const api = ConnectionManager.getInstance(SubscriptionsApi);
    return api.retrieveSubscriptionsSubscribers(owner.userId, owner.businessId, from, limit, statuses);
  }

  private async count({ userId, businessId }: Owner) {
    // Renewing twice in quick succession puts two counts under way. The check is made after the
    // answer has come, so that a count that has been overtaken does not replace newer figures.
    const isCurrent = this.turn('count');
    try {
      const counted = await ConnectionManager.getInstance(SubscriptionsApi).retrieveSubscriptionsCount(
        userId,
        businessId,
      );
      // Rows become a lookup: status A with quantity 3 gives { A: 3 }. A status the server leaves
      // out is undefined here, and filters() treats it like 0.
      const counts = Object.fromEntries(counted.map(({ status, quantity }) => [status, quantity]));
      if (isCurrent()) this.setState({ counts });
    } catch (failure) {
      // The figures shown before stay on the chips when the count fails.
      error('SubscriptionSubscriberListView/count', failure);
    }
  }

  /** Whoever moves to another status leaves the filtered list, and the figures change. */
  protected override changed() {
    this.pages.renew();
  }

  row(subscriptionSubscriber: SubscriptionSubscriber) {
    return new MemberRow({
      subscriptionSubscriber,
      wide: this.wide,
      onPress: this.press,
      testID: 'subscription-subscribers-member',
    });
  }

  /** What was found by filters comes with the newest first. */
  protected override day(item: SubscriptionSubscriber) {
    // Headings by initial need neighbours sorted by name. queryOf() orders by creation date, where
    // A, M, A would repeat headings, so the empty text is returned there.
    return Object.keys(this.state.advanced).length ? '' : getSubscriberDisplayIdentity(item).sortInitial;
  }

  /**
   * Null means a new member is wanted and opens the enrolment screen. Otherwise the summary gets
   * the row's record in serialized form, so it has something to show before it fetches.
   */
  open(item: SubscriptionSubscriber | null) {
    const { navigation } = this.props;
    if (!item) navigate(navigation, Screens.SUBSCRIPTION_OPERATOR_CREATE, {});
    else
      navigate(navigation, Screens.SUBSCRIPTION_SUBSCRIBER_SUMMARY, {
        subscriptionSubscriberSerialized: item.getSerialized(),
      });
  }

  // Filters --------------------------------------------------------------------------------------------------------------

  protected override filters() {
    const { filter, counts, search, advanced } = this.state;
    // The figures are those of all members, and would contradict a list of some.
    const showsAll = !search.trim() && !Object.keys(advanced).length;
    // Chips follow the order of the enum, whatever their figures are.
    const statuses = Object.values(SubscriptionSubscriberStatus);
    // The chosen one stays when its last member leaves it, or nothing would lead back.
    const choices = statuses
      .filter(status => counts[status] || status === filter.status)
      .map(status => {
        const { text, color } = getSubscriptionStatusAttributes(status);
        // With three members the caption ends in 3; during a search or with sheet filters it is
        // the bare word. The fallback to 0 serves the chosen status once its last member has left.
        return { value: status, text: showsAll ? `${text} ${counts[status] ?? 0}` : text, color };
      });
    return (
      <ChoiceChips<SubscriptionSubscriberStatus | null>
        choices={[{ value: null, text: texts.word_all }, ...choices]}
        value={filter.status}
        onChange={status => this.choose({ status })}
        testID="subscription-subscribers-status"
      />
    );
  }

  protected override filterFields(): FilterField[] {
    const text = (name: string, label: string, more = {}) => ({ kind: 'text' as const, name, label, ...more });
    // The names are a contract with queryOf(): it picks out joined, statuses and subscriptionId,
    // and hands the others to the search as they are called here. Renaming a field therefore
    // changes what the server is asked.
    return [
      text('id', texts.member_filter_number),
      text('customerName', texts.member_filter_name),
      text('customerPhone', texts.member_filter_phone, { keyboardType: 'phone-pad' }),
      text('customerEmail', texts.member_filter_email, { keyboardType: 'email-address' }),
      {
        kind: 'choices',
        name: 'statuses',
        label: texts.member_filter_status,
        choices: Object.values(SubscriptionSubscriberStatus).map(status => {
          const { text: caption, color } = getSubscriptionStatusAttributes(status);
          return { value: status, text: caption, color };
        }),
      },
      {
        kind: 'choices',
        name: 'subscriptionId',
        label: texts.member_filter_plan,
        choices: this.state.plans.map(({ id, name }) => ({ value: String(id), text: name ?? '' })),
      },
      { kind: 'dates', name: 'joined', label: texts.member_filter_joined },
      text('reference', texts.word_reference),
      text('orderId', texts.member_filter_order),
      text('transactionId', texts.member_filter_payment, { keyboardType: 'number-pad' }),
      text('last4', texts.member_filter_card, { keyboardType: 'number-pad' }),
    ];
  }

  protected override menu() {
    return [
      {
        title: texts.member_plans,
        icon: 'star-outline',
        onPress: () => navigate(this.props.navigation, Screens.SUBSCRIPTION_MANAGEMENT),
      },
      {
        title: texts.member_activity,
        icon: 'history',
        onPress: () => navigate(this.props.navigation, Screens.SUBSCRIPTION_ACTIVITY_LIST, {}),
      },
      {
        title: texts.subscriptions_recoveries,
        icon: 'account-convert-outline',
        onPress: () => navigate(this.props.navigation, Screens.SUBSCRIPTION_RECOVERY_MANAGER, {}),
      },
    ];
  }
}

export default withAppearance(SubscriptionSubscriberListView);
