import { DeveloperConstants } from './DeveloperConstants';

/**
 * Where customers look at what is theirs, and pay. The local cloud shows those pages under a name of its own, where they
 * cannot read the sign-in that the application keeps. The web view of a device keeps them apart by itself.
 */
export const shopSite = () =>
  DeveloperConstants.TANDREL_SHOP.replace(/\/$/, '') ||
  DeveloperConstants.HOST_DOMAIN.replace(/\/\/([\w-]+[.])?(localhost|127[.]0[.]0[.]1)(?=:|$)/, '//shop.localhost');
