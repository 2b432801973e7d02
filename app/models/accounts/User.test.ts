/*
 * Checks what `User` works out from its lists and from its brand, and how a vehicle is titled.
 * Each user is built by `make`, which puts the given fields over a fixed person with id 1, so a
 * case names only what matters to it.
 */
import { UserVehicle } from '../customers/UserVehicle';
import { BusinessUserStatus } from '../team/BusinessUser';
import { ApplicationMode } from './ApplicationMode';
import { OnboardingStatus, OnboardingTypeReference } from './Onboarding';
import { User } from './User';

const make = (fields: object) => new User().deserialize({ id: 1, firstName: 'Ana', lastName: 'Ruiz', ...fields });

it('has one onboarding for each side of the product', () => {
  const onboarding = (id: number, type: string, status: string) => ({ id, status, onboardingType: { type } });
  // The first entry has no type: no mode finds it, yet it still counts as pending because its
  // status is not completed.
  const onboardings = [
    { id: 1, status: OnboardingStatus.NONE },
    onboarding(2, OnboardingTypeReference.STRIPE_USER, OnboardingStatus.IN_PROGRESS),
    onboarding(3, OnboardingTypeReference.GENERIC_CUSTOMER, OnboardingStatus.COMPLETED),
  ];
  const user = make({ onboardings });
  expect(user.getOnboarding(ApplicationMode.CUSTOMER)?.id).toBe(3);
  expect(user.getOnboarding(ApplicationMode.PROFESSIONAL)?.id).toBe(2);
  expect(user.getPendingOnboardings().map(({ id }) => id)).toEqual([1, 2]);
  expect(user.hasProfessionalProfile()).toBe(true);
  expect(make({}).getOnboarding(ApplicationMode.CUSTOMER)).toBeNull();
});

it('finds its memberships among the members that the businesses list', () => {
  const { ACTIVE, REQUESTED } = BusinessUserStatus;
  const member = (userId: number, businessId: number, status: string) => ({ userId, businessId, status });
  const businesses = [
    { id: 5, businessUsers: [member(2, 5, REQUESTED), member(1, 5, ACTIVE)] },
    { id: 6, businessUsers: null },
  ];
  const user = make({ businesses, businessUsers: [member(1, 7, REQUESTED)] });
  expect(user.getBusinessUser(5)?.userId).toBe(1);
  // Ids are compared strictly, so the text "5" does not find business 5.
  expect(user.getBusinessUser('5' as unknown as number)).toBeNull();
  // The request listed in business 5 is that of user 2. The person's own request for business 7
  // stands only in `businessUsers`, which this method does not read.
  expect(user.getBusinessUserPendingRequest()).toBeNull();
  expect([user.hasBusinessUsers(), user.hasBusinessUsers(true)]).toEqual([false, true]);
});

it('appears under its brand', () => {
  const user = make({
    resourceUrl: 'face',
    userBrand: { name: 'Studio', resourceUrl: '' },
    createdAt: '2023-05-10T12:00:00Z',
  });
  expect([user.getFullName(), user.getDisplayName(), user.getInitials()]).toEqual(['Ana Ruiz', 'Studio', 'AR']);
  // The brand's picture is an empty text, so the person's own is shown.
  expect(user.getDisplayImage()).toBe('face');
  expect(make({ lastName: null, resourceUrl: '' }).getImage()).toBeNull();
  expect(make({ lastName: null }).getFullName()).toBe('Ana');
  expect(user.getJoinedDate()).toBe('Since May 2023');
});

// The licence plate is a title only when brand and model are both absent, and texts are trimmed.
it.each([
  [{ brand: ' Seat ', model: null, licensePlate: 'X1' }, 'Seat', ''],
  [{ brand: 'Seat', model: 'Ibiza', year: 2019 }, 'Seat Ibiza', '2019'],
  [{ licensePlate: ' X1 ' }, 'X1', ''],
  [{}, '', ''],
])('titles the vehicle %j', (fields, title, year) => {
  const vehicle = UserVehicle.from(fields);
  expect([vehicle?.getDisplayTitle(), vehicle?.getDisplayYear()]).toEqual([title, year]);
  // A vehicle that is already a model comes back as the same object, not as a copy.
  expect(UserVehicle.from(vehicle)).toBe(vehicle);
});
