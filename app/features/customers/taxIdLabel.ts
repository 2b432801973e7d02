import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { ncf } from '@/foundation/texts/ncf';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const texts = textsOf(customerRecords, ncf);

export const isDominican = () => ApplicationManager.getInstance().getCountry()?.isoCode2?.toLowerCase() === 'do';

/** What people there call the number under which a customer or supplier pays taxes. */
export const taxIdLabel = () => (isDominican() ? texts.ncf_search_number : texts.customer_tax_id);
