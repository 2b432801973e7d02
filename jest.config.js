// Packages that come as modules only, which Jest cannot run as they are.
const [installed, ...ignored] = require('jest-expo/web/jest-preset').transformIgnorePatterns;
const shared = {
  transformIgnorePatterns: [installed.replace('(.pnpm|', '(.pnpm|any-ascii|'), ...ignored],
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/app/$1',
    '^@cloud/(.*)$': '<rootDir>/cloud/$1',
    '^expo-sqlite$': '<rootDir>/tests/support/expo-sqlite.ts',
    '[.]ttf$': '<rootDir>/tests/support/font.ts',
  },
};
module.exports = {
  // Many tests run a cloud of their own; a busy machine takes its time to start one.
  testTimeout: 30_000,
  projects: [
    { ...shared, displayName: 'app', preset: 'jest-expo/web', roots: ['<rootDir>/app'] },
    {
      ...shared,
      displayName: 'cloud',
      preset: 'jest-expo/node',
      roots: ['<rootDir>/cloud', '<rootDir>/scripts'],
      setupFiles: [...require('jest-expo/node/jest-preset').setupFiles, '<rootDir>/cloud/testPage.ts'],
    },
  ],
};
