import { withAppearance } from '@/ui/base/BaseComponent';
import { ServicePaymentActionCore } from './ServicePaymentActionCore';
import styles from './ServicePaymentActionView.styles';

/** The payment screen of whoever works the till. */
export default withAppearance(ServicePaymentActionCore, styles);
