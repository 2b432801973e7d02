const { withPodfileProperties } = require('expo/config-plugins');
const firebaseFile = require('./scripts/firebaseFile');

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

module.exports = ({ config }) => withFirebase(withLinks(config));
