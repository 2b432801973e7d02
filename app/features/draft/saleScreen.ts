import { Screens } from '@/shell/navigation/Screens';
import { isLiteFocus } from '@/ui/base/LitePalette';

/** Where this till begins a sale. */
export const saleScreen = () => (isLiteFocus() ? Screens.LITE_SALES : Screens.ORDER_SALE);
