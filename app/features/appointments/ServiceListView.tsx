/*
 * Lists appointments of a chosen range of days, page by page, and lets them be narrowed by text,
 * state and professional. The base list holds search, range and advanced answers in its state;
 * page turns them into one query, and row turns a service that comes back into a line. The names
 * given to the filter fields are the keys that page reads again, so the two must change together.
 * Pressing a line and adding a new appointment both end in open, which tells them apart by null.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { getServiceStatusAttributes } from '@/foundation/captions/orderAttributes';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { shopDays } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { FilterField } from '@/ui/archetypes/FilterSheet';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { Range } from '@/ui/controls/DateRange';
import PeriodTools from '@/ui/lists/PeriodTools';
import ServiceSimpleComponent from './ServiceSimpleComponent';

const texts = textsOf(serviceRecords);

/**
 * The order here is the order of the choices in the filter sheet. A state left out of this array
 * cannot be picked there.
 */
const OFFERED = [
  ServiceStatus.REQUESTED,
  ServiceStatus.SCHEDULED,
  ServiceStatus.IN_PROGRESS,
  ServiceStatus.ON_THE_WAY,
  ServiceStatus.COMPLETED,
  ServiceStatus.CANCELED,
];
/**
 * Months count from 0, so this is 1 January 2024 in the device's own time zone.
 */
const FIRST_DAY = new Date(2024, 0, 1);
/**
 * A function, not a constant, so the limit moves along when the app stays open past midnight. A
 * day the target year lacks rolls over: 29 February 2028 gives 1 March 2033.
 */
const lastDay = () => new Date(new Date().getFullYear() + 5, new Date().getMonth(), new Date().getDate());

/** The appointments of some days, by name, by state and by who holds them. */
class ServiceListView extends PagedList<Service, Range> {
  about() {
    return {
      name: 'ServiceListView',
      title: texts.service_list_title,
      testID: 'service-list',
      empty: texts.service_list_empty,
      emptyText: texts.service_list_empty_text,
      icon: 'calendar-blank-outline',
      add: texts.service_new,
      event: 'SERVICE_CHANGED',
      lineFrom: 84,
    } as const;
  }

  /** Who comes next. */
  protected override noFilter(): Range {
    return shopDays(0, 6);
  }

  /**
   * Asks for one slice, limit entries starting at from. The range goes out in UTC: at two hours
   * ahead, midnight of 1 June is sent as 31 May, 22:00. A name from the filter sheet takes the
   * place of the search text, and states and professionals travel as comma-separated lists, left
   * undefined when the sheet gave none.
   */
  page({ userId, businessId }: Owner, from: number, limit: number) {
    const { search, filter, advanced } = this.state;
    const query = {
      startReservedAt: filter.from.toISOString(),
      endReservedAt: filter.to.toISOString(),
      search: advanced.name ?? search,
      statuses: advanced.statuses?.join(','),
      professionalUserId: advanced.professionals?.join(','),
      from,
      limit,
    };
    const client = ConnectionManager.getInstance(OrderStatesApi);
    // With a business the search runs over its appointments; without one it falls back to those of
    // the user.
    return businessId
      ? client.advancedSearchBusinessServices(businessId, query)
      : client.advancedSearchUserServices(userId, query);
  }

  protected override day(service: Service) {
    return getPrettyDateForTitle(service.getReservationDate());
  }

  row(service: Service) {
    const { hasMoreProfessionals } = ApplicationManager.getInstance().resolveBusinessUser();
    return new ServiceSimpleComponent({
      service,
      showProfessional: hasMoreProfessionals,
      onPress: this.press,
      testID: 'service-list-service',
    });
  }

  protected override columns() {
    return this.wide ? 2 : 1;
  }

  /**
   * Null stands for a new appointment, which begins with the choice of a time. An existing one is
   * handed over in serialized form, not as the object itself.
   */
  open(service: Service | null) {
    const { navigation } = this.props;
    if (service) navigate(navigation, Screens.SERVICE_DETAIL, { serviceSerialized: service.getSerialized() });
    else navigate(navigation, Screens.SERVICE_WHEN);
  }

  /**
   * Asks about the same screen that open leads to for null; if one of them changes, the other has
   * to follow.
   */
  protected override canAdd() {
    return canOpen(Screens.SERVICE_WHEN);
  }

  /**
   * Ids become strings for the choices and are joined in page as they are. Picking professionals 3
   * and 8 sends "3,8".
   */
  protected override filterFields(): FilterField[] {
    const professionals = ApplicationManager.getInstance().getProfessionalUsers();
    const people: FilterField = {
      kind: 'choices',
      name: 'professionals',
      label: texts.service_filter_professional,
      choices: professionals.map(user => ({ value: String(user.id), text: user.getFullName() })),
    };
    // With a single professional, or none, there is nothing to choose between, so that field is
    // left out.
    return [
      { kind: 'text', name: 'name', label: texts.service_filter_name },
      {
        kind: 'choices',
        name: 'statuses',
        label: texts.service_filter_status,
        choices: OFFERED.map(status => ({ value: status, ...getServiceStatusAttributes(status) })),
      },
      ...(professionals.length > 1 ? [people] : []),
    ];
  }

  /** The days stay on show over nothing. */
  protected override isBare() {
    return false;
  }

  protected override filters() {
    return (
      <PeriodTools
        value={this.state.filter}
        onChange={range => this.choose(range)}
        minDate={FIRST_DAY}
        maxDate={lastDay()}
        testID="service-list-dates"
      />
    );
  }
}

export default withAppearance(ServiceListView);
