import { section } from '../setting';

export const businessSection = section('business', 'settings_business', 'domain', ['professional_mode']);
