import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { isWith, openShop } from '@/features/ordering/openShop';
import { hasSaleAtStake } from '@/features/sale/saleLines';
import { finding } from '@/foundation/texts/consumers/finding';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { ServiceType } from '@/models/orders/Service';
import { OrderType } from '@/models/orders/values';
import { earthDistanceKm, formatDistanceIn } from '@/models/places/distance';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { ScreenComponent } from '@/ui/base/ScreenComponent';
import type { Here } from './here';

const texts = textsOf(finding);
const manager = () => OrderManager.getInstance();
const me = () => ApplicationManager.getInstance().getUser();

// What one reads of it -------------------------------------------------------------------------------------------------

/** Where customers find it, which is not always where it is registered. */
export const placeOf = ({ businessDetail }: Business) =>
  businessDetail?.commercialAddress ?? businessDetail?.address ?? null;

/** What it is and where: "Café, 12 Wharf Street". */
export const describeShop = (business: Business) =>
  [business.businessCategory?.getName(), placeOf(business)?.firstLine].filter(Boolean).join(', ');

function kilometresTo(business: Business, here?: Here | null): number | null {
  const place = placeOf(business);
  return here ? earthDistanceKm(here.latitude, here.longitude, place?.latitude, place?.longitude) : null;
}

/** An hour's drive. */
const NEAR_KM = 60;

export const isNear = (business: Business, here: Here | null) =>
  (kilometresTo(business, here) ?? Number.POSITIVE_INFINITY) <= NEAR_KM;

export const distanceOf = (business: Business, here?: Here | null) =>
  formatDistanceIn(ApplicationManager.getInstance().getCountry()?.isoCode2, kilometresTo(business, here));

/** Where somebody performs what she offers, in words. */
export function placesOf({ entityMeta }: User): string {
  const [local, onsite] = [entityMeta?.allowedServiceTypeLocal, entityMeta?.allowedServiceTypeOnsite];
  if (local && onsite) return texts.business_at_both;
  return onsite ? texts.business_at_yours : texts.business_at_shop;
}

// Going there ----------------------------------------------------------------------------------------------------------

/** What she has put together elsewhere, and not sent, makes room only if she says so. */
export function leaveOthers(
  { dialogComponent, theme }: Pick<ScreenComponent, 'dialogComponent' | 'theme'>,
  business: Business | null,
  professional: User | null,
  goOn: () => unknown,
) {
  const order = manager();
  if (isWith(order, business, professional) || !hasSaleAtStake(order)) return goOn();
  const name = order.getOrder()?.getOwnerName() ?? '';
  return dialogComponent.current?.present({
    title: fillText(texts.shop_unsent_question, { name }),
    buttonPositiveTitle: texts.shop_unsent_discard,
    buttonPositiveStyle: theme.background_destructive,
    buttonNegativeTitle: texts.word_back,
    buttonPositiveOnPress: () => {
      order.release();
      return goOn();
    },
  });
}

/** Begins a booking there. What was chosen in the same shop before stays. */
export function beginBooking(business: Business) {
  const order = manager();
  if (!isWith(order, business, null) || !hasSaleAtStake(order)) order.initializeWithBusiness(me(), business);
}

/** Its page: who can be booked, what it sells, the memberships. */
export function openShopPage(navigation: Navigation, business: Business) {
  return navigate(navigation, Screens.SHOP_PAGE, { businessSerialized: business.getSerialized() });
}

/** What it sells. An order that was begun for a booking, and holds nothing, makes room for one of goods. */
export function openCatalog(navigation: Navigation, business: Business | null, professional: User | null = null) {
  if (!hasSaleAtStake(manager())) manager().release();
  return openShop(navigation, business, professional);
}

/** Whether anything can be ordered there, as far as is known. */
export const sellsGoods = ({ id, code }: Business, isCustomer: boolean): Promise<boolean> =>
  ItemManager.getInstance()
    .renewItemsAndCategories(null, id, false, isCustomer, isCustomer, false, false, null, code)
    .then(
      ({ items }) => items.length > 0,
      () => true,
    );

/** Somebody of a team is booked there; null for whoever works alone. */
export function findShopOf(professional: User): Promise<Business | null> {
  if (!professional.hasBusinessUsers()) return Promise.resolve(null);
  const api = ConnectionManager.getInstance(BusinessApi);
  const isAtWork = ApplicationManager.getInstance().isApplicationModeProfessional();
  return isAtWork ? api.retrieveUserBusiness(professional.id) : api.retrieveUserBusinessPublic(professional.code ?? '');
}

/** The page on which she is booked, for this place. */
export function openProfessional(
  navigation: Navigation,
  professional: User,
  business: Business | null,
  place: ServiceType,
) {
  const type = place === ServiceType.LOCAL ? OrderType.LOCAL : OrderType.ON_SITE;
  if (business) beginBooking(business);
  const isBegun = isWith(manager(), business, professional) && (business || hasSaleAtStake(manager()));
  if (isBegun) manager().setProfessionalUser(type, professional);
  else manager().initializeWithProfessionalUser(type, me(), professional);
  return navigate(navigation, Screens.PROFESSIONAL_PROFILE, undefined);
}
