/*
 * Checks an appointment: how long it lasts, when it should end, what its history tells, which
 * steps it offers, whom it serves and what it costs. `make` builds each service from a default
 * booking at 10:00 and the fields a test adds. The clock stands still at 10:45, and whatever
 * depends on the present moment is measured against that.
 */
import { Currency } from '../places/Currency';
import { Service, ServicePaymentStatus, ServiceStatus, ServiceType } from './Service';
import { ServiceStatusChangeReason } from './ServiceStatusChange';

/**
 * Without a zone in the text, the time is read in the device's own zone. The frozen clock is made
 * the same way, so comparisons between these times hold wherever the tests run.
 */
const at = (time: string) => new Date(`2024-05-01T${time}:00`);
const make = (fields: object) => new Service().deserialize({ reservationDate: at('10:00'), ...fields });
/**
 * The position becomes the id, counted from 0, so a test can tell items apart by their place in
 * the list.
 */
const lasting = (...minutes: (number | null)[]) => ({
  serviceItems: minutes.map((duration, id) => ({ id, duration })),
});

// This is 45 minutes after the default booking, so a service of 30 minutes is already past its
// end.
beforeAll(() => jest.useFakeTimers({ now: at('10:45') }));
afterAll(() => jest.useRealTimers());

it('holds its items in the order in which they were added', () => {
  const serviceItems = [
    { id: 7 },
    { id: 3 },
    { id: 9, createdAt: '2024-05-01T10:05:00Z' },
    { id: 1, createdAt: '2024-05-01T10:00:00Z' },
  ];
  // Items with a date come first, oldest to newest, then those without one by id.
  expect(make({ serviceItems }).serviceItems?.map(({ id }) => id)).toEqual([1, 9, 3, 7]);
});

it('lasts as long as its items', () => {
  const service = make(lasting(30, 45, 45, null));
  // 30 + 45 + 45, with the null duration counting as 0.
  expect(service.getServiceItemsDurationMinutes()).toBe(120);
  // Two items last 45 minutes, and the first of them wins.
  expect(service.getLongestServiceItem()?.id).toBe(1);
  expect(make(lasting(0, null)).getLongestServiceItem()).toBeNull();
  // 31 minutes fill two quarters of an hour and begin a third.
  expect(make(lasting(31)).getQuantityOf15Minutes()).toBe(3);
  expect(make(lasting(90)).getOriginalEndDate()).toEqual(at('11:30'));
  // A real end takes precedence over the 11:30 that the items would give.
  expect(make({ ...lasting(90), endAt: at('10:20') }).getOriginalEndDate()).toEqual(at('10:20'));
});

// A scheduled service keeps its computed end even when that has passed. A running one is moved up
// to now, so 10:30 becomes 10:45, while 10:50 still lies ahead and stays.
it.each([
  [ServiceStatus.SCHEDULED, 0, '10:30'],
  [ServiceStatus.SCHEDULED, 20, '10:50'],
  [ServiceStatus.IN_PROGRESS, 0, '10:45'],
  [ServiceStatus.IN_PROGRESS, 20, '10:50'],
])('%s and %i minutes late, it is expected to end at %s', (status, delayedMinutes, end) => {
  expect(make({ ...lasting(30), status, delayedMinutes }).getProjectedEndDate()).toEqual(at(end));
});

it('tells a late start from a minute of chatting', () => {
  // One minute either way is tolerated once there is a real start; two minutes count, early or
  // late.
  expect(make({ startAt: at('10:01') }).hasStartedOnDifferentDate()).toBe(false);
  expect(make({ startAt: at('10:02') }).hasStartedOnDifferentDate()).toBe(true);
  expect(make({ startAt: at('09:58') }).hasStartedOnDifferentDate()).toBe(true);
  expect(make({}).hasStartedOnDifferentDate()).toBe(false);
  // Without a real start the delay alone decides, and there a single minute is enough.
  expect(make({ delayedMinutes: 1 }).hasStartedOnDifferentDate()).toBe(true);
});

describe('its history', () => {
  const { DELAYED, IN_PROGRESS, SCHEDULED } = ServiceStatus;
  const change = (status: string, time: string, latitude = 1) => ({
    status,
    createdAt: at(time),
    latitude,
    longitude: 2,
  });
  // A function, because `getStatusBefore` sorts the history in place and a test below sets the
  // start and end: each call gives a fresh service. The entries stand out of order, so the results
  // depend on sorting by date.
  const service = () =>
    make({
      ...lasting(30),
      serviceStatusChanges: [change(SCHEDULED, '09:00'), change(IN_PROGRESS, '10:00', 5), change(SCHEDULED, '08:00')],
    });

  it('knows the status before, and since when it has each', () => {
    // Newest first, the history runs 10:00, 09:00, 08:00, and the second entry is the status
    // before.
    expect(service().getStatusBefore()).toBe(SCHEDULED);
    // The service was scheduled twice, and the later time counts.
    expect(service().getStatusChangeDate(SCHEDULED)).toEqual(at('09:00'));
    expect(service().getTimespanFromStatus(IN_PROGRESS)).toMatch(/10:00.*10:30/);
    expect(service().getTimespanFromStatus(DELAYED)).toBeNull();
    expect(service().getStatusLocation(IN_PROGRESS)?.toString()).toBe('5,2');
    expect(make({ serviceStatusChanges: [change(SCHEDULED, '09:00')] }).getStatusBefore()).toBeNull();
  });

  it('says how long it was to take, and once it is over how long it took', () => {
    const visit = service();
    visit.startAt = at('10:00');
    // Read before `endAt` is set, since with both times known the duration changes from the
    // planned 30 minutes to the 12 it took.
    const planned = visit.getDuration();
    visit.endAt = at('10:12');
    expect([planned, visit.getDuration()]).toEqual(['30 minutes', '12 minutes']);
  });

  // The same reason reads differently depending on the status it led to, and a reason without a
  // text gives null.
  it.each([
    [ServiceStatusChangeReason.TIME_PASSED, DELAYED, 'Delayed: the booked time has passed'],
    [ServiceStatusChangeReason.TIME_PASSED, SCHEDULED, 'The booked time has passed'],
    [ServiceStatusChangeReason.KILLED, DELAYED, 'The system ended the appointment'],
    ['storm', DELAYED, null],
  ])('explains %s into %s', (reason, status, text) => {
    const { serviceStatusChanges } = make({ serviceStatusChanges: [{ reason, status }] });
    expect(serviceStatusChanges?.[0].getReasonDescription()).toBe(text);
  });
});

// The flags are `canStart`, `needTravel` and `isEditable`. A request can be edited but not
// started, and a professional already on the way needs no second departure.
it.each([
  [ServiceStatus.REQUESTED, false, false, true],
  [ServiceStatus.SCHEDULED, true, true, true],
  [ServiceStatus.DELAYED, true, true, true],
  [ServiceStatus.ON_THE_WAY, true, false, true],
  [ServiceStatus.IN_PROGRESS, true, false, false],
  [ServiceStatus.ABSENT, false, false, false],
  [ServiceStatus.COMPLETED, false, false, false],
  [ServiceStatus.CANCELED, false, false, false],
])('when %s at the customer’s address, offers the right next step', (status, canStart, needTravel, isEditable) => {
  // The type matters: `needTravel` is true only for on-site services.
  const service = make({ status, type: ServiceType.ON_SITE });
  expect([service.canStart(), service.needTravel(), service.isEditable()]).toEqual([canStart, needTravel, isEditable]);
});

it('tells whoever did not come from whoever called it off', () => {
  // Both services are canceled; only the reason in the history makes the first one show as absent.
  const texts = [ServiceStatusChangeReason.CUSTOMER_ABSENT, ServiceStatusChangeReason.CUSTOMER_ACTION].map(reason => {
    const serviceStatusChanges = [{ status: ServiceStatus.CANCELED, reason }];
    return make({ status: ServiceStatus.CANCELED, serviceStatusChanges }).getStatusAttributes().text;
  });
  expect(texts).toEqual(['Did not come', 'Canceled']);
});

it('says of a request that nobody has answered in time that it waits no more', () => {
  // One hour before and one hour after the frozen present.
  const texts = [-1, 1].map(hours => {
    const reservationDate = new Date(Date.now() + hours * 3_600_000);
    return make({ status: ServiceStatus.REQUESTED, reservationDate }).getStatusAttributes().text;
  });
  expect(texts).toEqual(['Not answered', 'Requested']);
});

it('needs the longest buffer of its items, as their professional has it', () => {
  const item = {
    lastMinuteBuffer: 15,
    allowedCustomization: true,
    itemAssignations: [{ userId: 5, lastMinuteBuffer: 40 }],
  };
  const service = make({ serviceItems: [{ item }, { lastMinuteBuffer: 30 }, { lastMinuteBuffer: -5 }] });
  // Professional 5 has an own buffer of 40 for the first item. For professional 6 that item falls
  // back to its 15, and the 30 of the second item is longer.
  expect(service.getLastMinuteBufferMinutes(5)).toBe(40);
  expect(service.getLastMinuteBufferMinutes(6)).toBe(30);
  // A negative buffer never shortens the time: the result is at least 0.
  expect(make({ serviceItems: [{ lastMinuteBuffer: -5 }] }).getLastMinuteBufferMinutes(6)).toBe(0);
});

it('adds up money, and asks for none that is paid', () => {
  const serviceOnsites = [{ onsiteBaseAmount: '5', onsiteDistanceAmount: 2 }, { onsiteBaseAmount: 3 }];
  // Text is added as a number, 5 + 3 = 8, and amounts that are absent count as 0.
  expect(make({ serviceOnsites }).getOnsiteTotals()).toEqual({ base: 8, distance: 2, time: 0 });
  const sold = { currency: Currency.USD, total: '12.5' };
  expect(make(sold).getAmount()).toBe('$12.50');
  expect(make(sold).needPayment()).toBe(true);
  expect(make({ ...sold, paymentStatus: ServicePaymentStatus.COMPLETED }).needPayment()).toBe(false);
});

it('names the person served before the one who booked', () => {
  const booked = { customer: { fullName: 'Ana' }, requestUser: { firstName: 'Eva' } };
  expect(make({ ...booked, relatedPersonCustomer: { fullName: 'Leo' } }).getCustomerName()).toBe('Leo');
  expect(make(booked).getCustomerName()).toBe('Ana');
  expect(make({ requestUser: booked.requestUser }).getCustomerName()).toBe('Eva');
  expect(make({}).getCustomerName()).toBeNull();
});

it('names the hour of the shop, and whose clocks those are where a device shows another time', () => {
  const visit = { ...lasting(30), reservationDate: '2024-05-01T10:00:00Z' };
  // 10:00 UTC is 19:00 in Tokyo, and 30 minutes later the visit ends.
  expect(make({ ...visit, timezone: 'Asia/Tokyo' }).getTimespan()).toMatch(/^07:00 pm - 07:30 pm, Tokyo time$/);
  const here = new Intl.DateTimeFormat().resolvedOptions().timeZone;
  // With the device's own zone both clocks agree, so no place is named and the text is the same as
  // without a zone.
  expect(make({ ...visit, timezone: here }).getTimespan()).toBe(make(visit).getTimespan());
});
