const { readdirSync } = require('node:fs');
const firebaseFile = require('./scripts/firebaseFile');

const SCOPE = '@react-native-firebase';
/** Another one asks for it in its list of packages, and works without it. Nobody's steps are counted here. */
const UNWANTED = 'analytics';

/** Installed packages go into every build by themselves. Those of Firebase stay out where it is not used. */
const isOut = (name, platform) => name === UNWANTED || !firebaseFile(platform);

const platformsOf = name =>
  Object.fromEntries(['android', 'ios'].filter(platform => isOut(name, platform)).map(platform => [platform, null]));

module.exports = {
  dependencies: Object.fromEntries(
    readdirSync(`${__dirname}/node_modules/${SCOPE}`).map(name => [
      `${SCOPE}/${name}`,
      { platforms: platformsOf(name) },
    ]),
  ),
};
