const { withPodfile, withPodfileProperties } = require('expo/config-plugins');
const firebaseFile = require('./scripts/firebaseFile');
const signInKitsOut = require('./scripts/signInKits');

// Adds to `app.json` what depends on the build: on its addresses, at which links to orders open the application on phones,
// and on the Firebase project that it uses.

const hostsOf = (...settings) =>
  settings.flatMap(name => {
    const address = process.env[name] ?? '';
    return address.startsWith('https://') ? [new URL(address).host] : [];
  });
const shops = hostsOf('EXPO_PUBLIC_HOST_DOMAIN', 'EXPO_PUBLIC_TANDREL_SHOP');
const short = hostsOf('EXPO_PUBLIC_SHORT_DOMAIN');

const pages = [
  ...shops.map(host => ({ scheme: 'https', host, pathPrefix: '/orders/quicklook/' })),
  ...short.map(host => ({ scheme: 'https', host, pathPrefix: '/o/' })),
];

function withLinks(config) {
  if (!pages.length) return config;
  const associatedDomains = [...new Set([...shops, ...short])].map(host => `applinks:${host}`);
  const opened = { action: 'VIEW', autoVerify: true, data: pages, category: ['BROWSABLE', 'DEFAULT'] };
  return {
    ...config,
    ios: { ...config.ios, associatedDomains },
    android: { ...config.android, intentFilters: [opened] },
  };
}

const withStaticFrameworks = config =>
  withPodfileProperties(config, changed => {
    changed.modResults['ios.useFrameworks'] = 'static';
    return changed;
  });

function withFirebase(config) {
  const [forAndroid, forIos] = ['android', 'ios'].map(firebaseFile);
  if (!forAndroid && !forIos) return config;
  const permissions = [...config.android.permissions, 'android.permission.POST_NOTIFICATIONS'];
  // Apple puts "production" in its place when the application is handed out.
  const entitlements = { 'aps-environment': 'development' };
  return {
    ...config,
    android: { ...config.android, permissions, googleServicesFile: forAndroid },
    ios: { ...config.ios, entitlements, googleServicesFile: forIos },
    plugins: [
      ...config.plugins,
      ['@react-native-firebase/app', { ios: { disableSPM: true } }],
      '@react-native-firebase/crashlytics',
      withStaticFrameworks,
    ],
  };
}

/** Expo brings its own half of such a package into every iOS project, whatever `react-native.config.js` says. */
const withoutHalves = config =>
  withPodfile(config, changed => {
    const podfile = changed.modResults;
    podfile.contents = podfile.contents.replace(
      /use_expo_modules!$/m,
      `use_expo_modules!(exclude: ${JSON.stringify(signInKitsOut('ios'))})`,
    );
    return changed;
  });

/** What the kits need of the native projects. */
function withSignIn(config) {
  const out = ['android', 'ios'].map(signInKitsOut);
  const has = name => out.some(names => !names.includes(name));
  const plugins = [...config.plugins, withoutHalves];
  const entitlements = { ...config.ios.entitlements };
  // Facebook's kit would ask who somebody is for advertisers.
  const blockedPermissions = [...config.android.blockedPermissions, 'com.google.android.gms.permission.AD_ID'];
  if (has('@react-native-google-signin/google-signin')) plugins.push('@react-native-google-signin/google-signin');
  if (has('@invertase/react-native-apple-authentication'))
    entitlements['com.apple.developer.applesignin'] = ['Default'];
  if (has('react-native-fbsdk-next')) {
    const { EXPO_PUBLIC_FACEBOOK_APP_ID: appID, FACEBOOK_CLIENT_TOKEN: clientToken } = process.env;
    if (!clientToken) throw new Error('Facebook’s kit does not start without FACEBOOK_CLIENT_TOKEN.');
    plugins.push(['react-native-fbsdk-next', { appID, clientToken, displayName: config.name }]);
  }
  return {
    ...config,
    android: { ...config.android, blockedPermissions },
    ios: { ...config.ios, entitlements },
    plugins,
  };
}

module.exports = ({ config }) => withSignIn(withFirebase(withLinks(config)));
