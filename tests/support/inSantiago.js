const InNewYork = require('./inNewYork');

/** The same where the clocks change at midnight. */
module.exports = class InSantiago extends InNewYork {
  constructor(...given) {
    super(...given);
    process.env.TZ = 'America/Santiago';
  }
};
