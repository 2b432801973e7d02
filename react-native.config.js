const { readdirSync } = require('node:fs');
const firebaseFile = require('./scripts/firebaseFile');
const signInKitsOut = require('./scripts/signInKits');

const SCOPE = '@react-native-firebase';
/** Another one asks for it in its list of packages, and works without it. Nobody's steps are counted here. */
const UNWANTED = `${SCOPE}/analytics`;
const packages = readdirSync(`${__dirname}/node_modules/${SCOPE}`).map(name => `${SCOPE}/${name}`);

/** Installed packages go into every build by themselves. Those of Firebase stay out where it is not used. */
const leftOut = platform => [UNWANTED, ...(firebaseFile(platform) ? [] : packages), ...signInKitsOut(platform)];

const dependencies = {};
for (const platform of ['android', 'ios'])
  for (const name of leftOut(platform)) (dependencies[name] ??= { platforms: {} }).platforms[platform] = null;

module.exports = { dependencies };
