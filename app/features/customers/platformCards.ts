import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import type { EventPayload } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { customer as customerTexts } from '@/foundation/texts/customers/customer';
import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { Customer, CustomerOwnerType, CustomerType } from '@/models/customers/Customer';
import { type PlatformCard, PlatformCardType } from '@/models/loyalty/PlatformCard';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';

const texts = textsOf(customerTexts, customerRecords);

/** Whose card it is, as far as this device knows. One person may be several customers. */
export async function resolveCustomersFromPlatformCard(card: PlatformCard): Promise<Customer[]> {
  const customers = CustomerManager.getInstance();
  if (card.type === PlatformCardType.LOYALTY && card.customerId) {
    const customer = (await customers.getById(card.customerId)) ?? (card.customer?.id ? card.customer : null);
    if (customer) return [customer];
  }
  return card.userId ? customers.getCustomersByReferenceUserId(card.userId) : [];
}

/** The name under which a scanned card is announced. */
export const platformCardScanDisplayName = ({ customer, user }: PlatformCard) =>
  customer?.getFullName() || user?.getFullName() || '';

/** Whoever may be meant by what was scanned, and what stands above them. */
export interface ScanMatches {
  name: string;
  customers: Customer[];
  card?: PlatformCard;
}

/** Somebody is known by her membership, her phone number, her car or a card; null when nobody was asked for. */
export async function findScanned(scan: EventPayload<'CODE_VERIFIER_CHANGED'>): Promise<ScanMatches | null> {
  const { subscriptionSubscriber, customers, code = '', customerPlatformCard, platformCard } = scan;
  const member = subscriptionSubscriber?.requestCustomer;
  if (member) return { name: member.getFullName(), customers: [member] };
  if (customers) return { name: code, customers };
  const card = customerPlatformCard ?? platformCard;
  if (!card) return null;
  try {
    return { name: platformCardScanDisplayName(card), customers: await resolveCustomersFromPlatformCard(card), card };
  } catch (failure) {
    error('platformCards/findScanned', failure);
    return null;
  }
}

/** Offers to add whoever showed a card and is no customer yet, or says that the card belongs to nobody. */
export const askToAddFromCard = (
  card: PlatformCard | undefined,
  add: (customer: Customer) => unknown,
): DialogOptions =>
  card?.userId
    ? {
        title: fillText(texts.customer_add_from_scan, { value: platformCardScanDisplayName(card) }),
        buttonPositiveTitle: texts.word_add,
        buttonNegativeTitle: texts.word_cancel,
        buttonPositiveOnPress: () =>
          add(
            new Customer().copyWith({
              fullName: card.user?.getFullName() ?? '',
              email: card.user?.email ?? '',
              type: CustomerType.PERSON,
              ownerType: CustomerOwnerType.PROFESSIONAL,
              referenceUserId: card.userId,
            }),
          ),
      }
    : { title: texts.customer_card_unknown };
