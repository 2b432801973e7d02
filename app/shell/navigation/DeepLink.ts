import type { NavigationContainerRef } from '@react-navigation/native';
import { getLinkOpener } from '../features';
import { navigate } from './navigate';
import { isWowDeepLink, parseWowDeepLink } from './partnerLink';
import { Screens } from './Screens';

type RootNavigation = Pick<NavigationContainerRef<ReactNavigation.RootParamList>, 'dispatch' | 'getRootState'>;

/** The page of an order, also under its short address. */
const QUICK_LOOK = /orders\/quicklook\/(.*)$|^https?:\/\/[^/]+\/o\/(.*)$/;

/** Links open only what belongs to the present state of the application: nobody gets past a sign-in with one. */
const open = async (navigation: RootNavigation | null, screen: Screens, params: object) => {
  if (navigation?.getRootState()?.routeNames.includes(screen)) await navigate(navigation, screen, params);
};

/** Opens what a link from outside leads to. Links carry codes that open doors: only their kind is ever logged. */
export class DeepLink {
  static async handleLinkAndNavigate(navigation: RootNavigation | null, link: string) {
    if (isWowDeepLink(link)) {
      console.log('opened by a link of the partner bank');
      // The screen reads the link once more, and asks before it connects anything.
      if (parseWowDeepLink(link)) await open(navigation, Screens.DIZIZOV_CONNECTION, { wowLink: link });
      return;
    }
    const found = QUICK_LOOK.exec(link);
    if (found) {
      const orderCode = found[1] ?? found[2];
      console.log('opened by the link of an order');
      if (orderCode) await open(navigation, Screens.ORDER_QUICK_LOOK, { orderCode });
      return;
    }
    // Whoever has paid on a page outside comes back by a link too.
    if (!(await getLinkOpener()?.(link))) console.log('no universal link resolved');
  }
}
