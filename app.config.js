/** Adds to `app.json` what depends on the addresses of the build: links to orders open the application on phones. */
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

module.exports = ({ config }) => {
  if (!pages.length) return config;
  const associatedDomains = [...new Set([...shops, ...short])].map(host => `applinks:${host}`);
  const opened = { action: 'VIEW', autoVerify: true, data: pages, category: ['BROWSABLE', 'DEFAULT'] };
  return {
    ...config,
    ios: { ...config.ios, associatedDomains },
    android: { ...config.android, intentFilters: [opened] },
  };
};
