import { customerRecords } from '@/foundation/texts/customers/customerRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { ncf } from '@/foundation/texts/ncf';
import { isDominican } from '@/shell/session/entity';

const texts = textsOf(customerRecords, ncf);

/** What people there call the number under which a customer or supplier pays taxes. */
export const taxIdLabel = () => (isDominican() ? texts.ncf_search_number : texts.customer_tax_id);
