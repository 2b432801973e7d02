const { getDefaultConfig } = require('expo/metro-config');
const firebaseFile = require('./scripts/firebaseFile');

const config = getDefaultConfig(__dirname);
config.resolver.assetExts.push('wasm'); // the browser's SQLite engine
// Values that are compiled into the code must be part of the cache's name, or a later build keeps the old ones.
config.cacheVersion = Object.keys(process.env)
  .filter(name => name.startsWith('EXPO_PUBLIC_'))
  .sort()
  .map(name => `${name}=${process.env[name]}`)
  .join('\n');
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
});
/** A build carries the one hosted backend that it uses, and the ways to sign in that it checks. */
const WITH_FIREBASE = {
  '@/platform/backend': '@/platform/backend/firebase',
  '@/platform/identity': '@/platform/identity/kits',
};
config.resolver.resolveRequest = (context, name, platform) =>
  context.resolveRequest(context, (firebaseFile(platform) && WITH_FIREBASE[name]) || name, platform);
module.exports = config;
