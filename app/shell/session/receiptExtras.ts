import { error } from '@/foundation/logs/errors';
import { type Business, BusinessType } from '@/models/business/Business';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { getBusiness } from './business';
import { server } from './server';
import { state } from './state';

/** Where a receipt is worth nothing without the tax number of whoever sells. */
const WITH_TAX_NUMBER = ['do', 'es'];

/** Whoever has changed it here sees that on the next receipt. */
export const forgetTaxDetails = () => state.taxDetails.clear();

/** It is read once for each business. */
async function readTaxDetail({ id, type, businessDetail }: Business): Promise<string | null> {
  const needed =
    type === BusinessType.REGISTERED && WITH_TAX_NUMBER.includes(businessDetail?.address?.country?.isoCode2 ?? '');
  if (!id || !needed) return null;
  const { taxDetails } = state;
  if (taxDetails.has(id)) return taxDetails.get(id) ?? null;
  try {
    const detail = await (await server()).retrieveBusinessTaxDetail(id);
    taxDetails.set(id, detail);
    return detail;
  } catch (failure) {
    error('resolvePrinterExtra', failure);
    return null;
  }
}

/** What the world's numbers look like is large, and only whoever prints one waits for it. Without it, digits will do. */
async function writePhone(phone: PhoneNumber | null | undefined) {
  const digits = phone?.getDigits();
  if (!digits) return null;
  try {
    const { formatPhoneNumer } = await import('@/foundation/format/phones');
    return formatPhoneNumer(phone?.country?.isoCode2 || 'us', digits);
  } catch (failure) {
    error('resolvePrinterExtra', failure);
    return digits;
  }
}

/** What stands under the name of the selected business. */
export async function resolveBusinessPrinterExtras(businessId: number) {
  const business = getBusiness();
  return {
    address: business?.businessDetail?.getPublicAddress() ?? null,
    phone: await writePhone(business?.businessDetail?.phoneNumber),
    taxId: business?.id === businessId ? await readTaxDetail(business) : null,
  };
}

/** What stands under the name of a professional who works alone. */
export function resolveUserPrinterExtras(userId: number) {
  const known = [state.user, ...state.professionalUsers].find(user => user?.id === userId);
  return { address: known?.getAddress()?.getSanitizedText() ?? null, taxId: known?.userTaxReceipt?.taxId ?? null };
}
