const { TestEnvironment } = require('jest-environment-node');

/** Lets a test file move this machine to other time zones, by `moveTo(zone)`. */
module.exports = class OnTheMove extends TestEnvironment {
  constructor(config, context) {
    super(config, context);
    this.ownTimeZone = process.env.TZ;
    this.global.moveTo = zone => {
      process.env.TZ = zone;
    };
  }

  async teardown() {
    if (this.ownTimeZone === undefined) delete process.env.TZ;
    else process.env.TZ = this.ownTimeZone;
    await super.teardown();
  }
};
