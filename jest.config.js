const shared = {
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/app/$1',
    '^@cloud/(.*)$': '<rootDir>/cloud/$1',
    '^expo-sqlite$': '<rootDir>/tests/support/expo-sqlite.ts',
    '[.]ttf$': '<rootDir>/tests/support/font.ts',
  },
};
module.exports = {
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
