import { features } from './features';
import { notifications } from './features/notifications/feature';
import { orvane } from './features/orvane/feature';
import { organizations } from './features/orvane/organizations';
import { places } from './features/orvane/places';
import { profile } from './features/profile/feature';
import { settings } from './features/settings/feature';
import { provideFeatures } from './shell/features';

/** Their own account is the same for its people as for customers. */
const companion = {
  ...orvane.screens.companion,
  ...notifications.screens.customer,
  ...profile.screens.customer,
  ...settings.screens.customer,
};

/** The third door: what the companion edition has instead of tills. */
export function open() {
  provideFeatures({ ...features, orvane: { screens: { ...orvane.screens, companion } } }, places);
  organizations.initialize();
}
