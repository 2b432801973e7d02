module.exports = api => {
  api.cache(true);
  return {
    presets: ['babel-preset-expo'],
    // Metro fetches parts of the application when they are opened; Jest has them at hand.
    env: { test: { plugins: ['@babel/plugin-transform-dynamic-import'] } },
  };
};
