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
/** A build carries the one hosted backend that it uses. */
config.resolver.resolveRequest = (context, name, platform) => {
  const isOther = name === '@/platform/backend' && firebaseFile(platform);
  return context.resolveRequest(context, isOther ? `${name}/firebase` : name, platform);
};
module.exports = config;
