require('./tests/support/daytime.js');

// Packages that come as modules only, which Jest cannot run as they are.
const MODULES = 'any-ascii|@jsamr|@noble|gifted-charts-core|github-slugger|marked|stdnum';
const [installed, ...ignored] = require('jest-expo/web/jest-preset').transformIgnorePatterns;
const shared = {
  transformIgnorePatterns: [installed.replace('(.pnpm|', `(.pnpm|${MODULES}|`), ...ignored],
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/app/$1',
    '^@cloud/(.*)$': '<rootDir>/cloud/$1',
    '^expo-sqlite$': '<rootDir>/tests/support/expo-sqlite.ts',
    '[.]ttf$': '<rootDir>/tests/support/font.ts',
  },
  transform: { ...require('jest-expo/web/jest-preset').transform, '[.]mjs$': 'babel-jest' },
};
module.exports = {
  // Many tests run a cloud of their own; a busy machine takes its time to start one.
  testTimeout: 90_000,
  projects: [
    {
      ...shared,
      displayName: 'app',
      preset: 'jest-expo/web',
      roots: ['<rootDir>/app'],
      setupFiles: [...require('jest-expo/web/jest-preset').setupFiles, '<rootDir>/tests/support/browser.ts'],
    },
    {
      ...shared,
      displayName: 'cloud',
      preset: 'jest-expo/node',
      roots: ['<rootDir>/cloud', '<rootDir>/scripts'],
      setupFiles: [...require('jest-expo/node/jest-preset').setupFiles, '<rootDir>/cloud/testPage.ts'],
    },
  ],
};
