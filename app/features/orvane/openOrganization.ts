import { type NavigationProp, type ParamListBase, StackActions } from '@react-navigation/native';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';

/** To the tree of the present organization. For whoever had none until now it opens in the place of the first screen. */
export function openOrganization(navigation: NavigationProp<ParamListBase>) {
  if (canOpen(Screens.ORVANE_HIERARCHY_HOME)) navigate(navigation, Screens.ORVANE_HIERARCHY_HOME);
  else navigation.dispatch(StackActions.popToTop());
}
