import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { formatPhoneNumer } from '@/foundation/format/phones';
import { error } from '@/foundation/logs/errors';
import { type Business, BusinessType } from '@/models/business/Business';
import { getBusiness } from './business';
import { state } from './state';

/** Receipts in the Dominican Republic carry the business's tax detail. It is read once for each business. */
async function readTaxDetail({ id, type, businessDetail }: Business): Promise<string | null> {
  const needed = type === BusinessType.REGISTERED && businessDetail?.address?.country?.isoCode2 === 'do';
  if (!id || !needed) return null;
  const { taxDetails } = state;
  if (taxDetails.has(id)) return taxDetails.get(id) ?? null;
  try {
    const detail = await ConnectionManager.getInstance(BusinessApi).retrieveBusinessTaxDetail(id);
    taxDetails.set(id, detail);
    return detail;
  } catch (failure) {
    error('resolvePrinterExtra', failure);
    return null;
  }
}

/** What stands under the name of the selected business. */
export async function resolveBusinessPrinterExtras(businessId: number) {
  const business = getBusiness();
  const phone = business?.businessDetail?.phoneNumber;
  const digits = phone?.getDigits();
  return {
    address: business?.businessDetail?.address ?? null,
    phone: digits ? formatPhoneNumer(phone?.country?.isoCode2 || 'us', digits) : null,
    taxId: business?.id === businessId ? await readTaxDetail(business) : null,
  };
}

/** What stands under the name of a professional who works alone. */
export function resolveUserPrinterExtras(userId: number) {
  const known = [state.user, ...state.professionalUsers].find(user => user?.id === userId);
  return { address: known?.getAddress()?.getSanitizedText() ?? null };
}
