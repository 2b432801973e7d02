/** Addresses on the network of the shop: 10.x, 172.16 to 172.31, 192.168.x, those that devices give themselves, and this one. */
const NEAR = /^(10|127|192\.168|169\.254|172\.(1[6-9]|2\d|3[01]))\./;

/** Whether a till may go there: a display's record must not lead it out of the shop. */
export const isNearAddress = (address: string) => NEAR.test(address) && /^\d+(\.\d+){3}$/.test(address);
