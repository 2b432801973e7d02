const { TestEnvironment } = require('jest-environment-node');

/** Runs a test file where the clocks change, whatever the machine's own time zone is. */
module.exports = class InNewYork extends TestEnvironment {
  constructor(config, context) {
    super(config, context);
    this.ownTimeZone = process.env.TZ;
    process.env.TZ = 'America/New_York';
  }

  async teardown() {
    if (this.ownTimeZone === undefined) delete process.env.TZ;
    else process.env.TZ = this.ownTimeZone;
    await super.teardown();
  }
};
