import { section } from '../setting';

export const loyaltiesSection = section('loyalties', 'settings_loyalties', 'gift-outline', ['professional_mode']);
