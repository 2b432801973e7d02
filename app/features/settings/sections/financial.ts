import { section } from '../setting';

export const financialSection = section('financial', 'settings_financial', 'bank-outline', ['professional_mode']);
