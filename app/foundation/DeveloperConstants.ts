import { SUNBAY_SECRET_KEY } from './buildSecrets';

// The build replaces each of these by its value, which works only for names that are written out.
const hostDomain = process.env.EXPO_PUBLIC_HOST_DOMAIN ?? globalThis.location?.origin ?? '';

const environment = {
  /** "dev" and "qa" send quick-look links to the shop site. */
  CURRENT_ENVIRONMENT: process.env.EXPO_PUBLIC_ENVIRONMENT ?? 'dev',
  APP_NAME: process.env.EXPO_PUBLIC_APP_NAME ?? 'Tandrel',
  /** Without a slash at the end. The local cloud serves the page and the API at one address. */
  HOST_DOMAIN: hostDomain,
  PAYMENTS_API_URL: process.env.EXPO_PUBLIC_PAYMENTS_API_URL ?? '',
  FLOOR_PLAN_EDITOR_URL: process.env.EXPO_PUBLIC_FLOOR_PLAN_EDITOR_URL ?? `${hostDomain}/floor-plan-editor.html`,
  TANDREL_SITE: process.env.EXPO_PUBLIC_TANDREL_SITE ?? '',
  TANDREL_SHOP: process.env.EXPO_PUBLIC_TANDREL_SHOP ?? '',
  TANDREL_CONTROL: process.env.EXPO_PUBLIC_TANDREL_CONTROL ?? '',
  TANDREL_PARTNER: process.env.EXPO_PUBLIC_TANDREL_PARTNER ?? '',
  /** Where shops send their certificates. */
  TANDREL_VERIFACTU: process.env.EXPO_PUBLIC_TANDREL_VERIFACTU ?? hostDomain,
  SHORT_DOMAIN: process.env.EXPO_PUBLIC_SHORT_DOMAIN ?? '',
  /** Sent with the calls that need no session. */
  TANDREL_ANDROID_KEY: process.env.EXPO_PUBLIC_TANDREL_ANDROID_KEY ?? '',
  TANDREL_IOS_KEY: process.env.EXPO_PUBLIC_TANDREL_IOS_KEY ?? '',
  ALLOW_MULTIPLE_ACCOUNTS: process.env.EXPO_PUBLIC_ALLOW_MULTIPLE_ACCOUNTS === 'true',

  GOOGLE_WEB_CLIENTID: process.env.EXPO_PUBLIC_GOOGLE_WEB_CLIENTID ?? '',
  GOOGLE_ANDROID_KEY: process.env.EXPO_PUBLIC_GOOGLE_ANDROID_KEY ?? '',
  GOOGLE_IOS_KEY: process.env.EXPO_PUBLIC_GOOGLE_IOS_KEY ?? '',
  GOOGLE_MAPS_ANDROID_ID: process.env.EXPO_PUBLIC_GOOGLE_MAPS_ANDROID_ID ?? '',
  GOOGLE_MAPS_IOS_ID: process.env.EXPO_PUBLIC_GOOGLE_MAPS_IOS_ID ?? '',
  GOOGLE_MAPS_STATIC_ID: process.env.EXPO_PUBLIC_GOOGLE_MAPS_STATIC_ID ?? '',
  GOOGLE_ADDRESS_KEY: process.env.EXPO_PUBLIC_GOOGLE_ADDRESS_KEY ?? '',
  GOOGLE_DIRECTION_KEY: process.env.EXPO_PUBLIC_GOOGLE_DIRECTION_KEY ?? '',
  // Browsers may not ask the map service themselves: the cloud does it for them.
  URL_GEOCODING_ENDPOINT: process.env.EXPO_PUBLIC_GEOCODING_URL ?? `${hostDomain}/places/geocode/json`,
  URL_PLACES_AUTOCOMPLETE: process.env.EXPO_PUBLIC_PLACES_URL ?? `${hostDomain}/places/place/autocomplete/json`,
  URL_PLACES_ENDPOINT: 'https://places.googleapis.com/v1/places',
  URL_DIRECTIONS_ENDPOINT: 'https://routes.googleapis.com/directions/v2:computeRoutes',
  FACEBOOK_APP_ID: process.env.EXPO_PUBLIC_FACEBOOK_APP_ID ?? '',
  APPLE_CLIENT_ID: process.env.EXPO_PUBLIC_APPLE_CLIENT_ID ?? '',
  APPLE_REDIRECT_URL: process.env.EXPO_PUBLIC_APPLE_REDIRECT_URL ?? '',
  STRIPE_PUBLISHABLE_KEY: process.env.EXPO_PUBLIC_STRIPE_PUBLISHABLE_KEY ?? '',
  STRIPE_URL_SCHEME: process.env.EXPO_PUBLIC_STRIPE_URL_SCHEME ?? 'tandrel',
  STRIPE_MERCHANT_ID: process.env.EXPO_PUBLIC_STRIPE_MERCHANT_ID ?? '',
  SUNBAY_APP_ID: process.env.EXPO_PUBLIC_SUNBAY_APP_ID ?? '',
  /** Empty where the terminal service is off. */
  SUNBAY_SECRET_KEY,
};

/** The fixed values of the application and the settings of its build. */
export const DeveloperConstants = Object.freeze({
  SPLASH_DELAY: 1000,
  /** How long a search field waits after the last keystroke. */
  SEARCH_TIMEOUT: 300,
  /** Santo Domingo, where maps open before a position is known. */
  DEFAULT_LATITUDE: 18.477814029202825,
  DEFAULT_LONGITUDE: -69.91675004320888,
  DEFAULT_REGION_LATITUDE: 0.0922,
  DEFAULT_REGION_LONGITUDE: 0.0421,
  PERMISSION_NOTIFICATIONS: 'notifications',
  PICKER_WIDTH: 1280,
  PICKER_HEIGHT: 1280,
  /** The step between appointment times. */
  MINUTES_DIFFERENCE: 15 * 60 * 1000,
  /** How preferences write a switch. */
  BOOLEAN_TRUE: 'true',
  BOOLEAN_FALSE: 'false',
  // The application id of a build for a partner's terminals contains one of these.
  PEMBERLO_BUNDLE_ID: 'pemberlo',
  PEMBERLO_X800_BUNDLE_ID: 'pemberlox800',
  PEMBERLO_S1F2_BUNDLE_ID: 'pemberlos1f2',
  BRISOLT_BUNDLE_ID: 'zentrovabrisolts1f2',
  KORVALIN_BUNDLE_ID: 'korvalin',
  KORVALIN_INGENICO_BUNDLE_ID: 'korvaliningenico',
  ...environment,
});
