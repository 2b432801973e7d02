/*
 * Registers the provider screen for the business, loading its view on demand.
 */
import { Screens } from '@/shell/navigation/Screens';

export const deliveryProviders = {
  screens: { business: { [Screens.EXTERNAL_PROVIDER_MANAGER]: () => import('./ExternalProviderManagerView') } },
};
