/**
 * No day ends while tests are at work: late in the evening they move to where it is eleven in the morning. Each worker
 * and browser that they start comes along.
 */
const now = new Date();
const hoursWest = now.getUTCHours() - 11;
if (now.getHours() >= 22) process.env.TZ = `Etc/GMT${hoursWest < 0 ? '-' : '+'}${Math.abs(hoursWest)}`;
