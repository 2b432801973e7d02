const { existsSync } = require('node:fs');
const { join } = require('node:path');

/** As Firebase's console hands them out. A device build uses the project that its file beside `package.json` describes. */
const FILES = { android: 'google-services.json', ios: 'GoogleService-Info.plist' };

/** The file for this kind of device, or nothing: then the build uses the local cloud. */
module.exports = platform => {
  const file = FILES[platform];
  return file && existsSync(join(__dirname, '..', file)) ? `./${file}` : undefined;
};
