/*
 * Turns a `TabSet` into a component that shows its built screens as tabs. `shellOf` hands out one
 * component for each set, and `MainTabs` inside it registers the screens and draws anew when the
 * session or the bar's options change. Screens that the person may not see are registered all the
 * same; only the bar leaves them out.
 */
import type { ComponentType } from 'react';
import { View } from 'react-native';
import { EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { tab } from '@/foundation/texts/tab';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { frameOf } from '../root/ScreenFrame';
import type { Screens } from './Screens';
import { isBuilt } from './screenFiles';
import { Tab, type TabOptions } from './Tab';
import { renderTabBarIcon, renderTabComponent } from './TabBarComponent';
import { type TabSet, tabLooks } from './tabs';

const texts = textsOf(tab);

/** The tab on which people begin, among those that this build has. */
export function firstTabOf({ screens, first, isVisible }: TabSet): Screens | undefined {
  // `first` may come up twice here, which does no harm, as only the earliest match counts. If no
  // tab is visible, the first built one is taken; undefined is left for a build that has none.
  const known = [first, ...screens].filter(isBuilt);
  return known.find(isVisible) ?? known[0];
}

/** The main screens of those who work with the device, side by side. */
class MainTabs extends ManagedComponent<{ tabs: TabSet }> {
  override componentDidMount() {
    // Visibility is worked out anew at each drawing, so a login must cause one.
    for (const event of [EventType.TAB_BAR_OPTION_CHANGED, EventType.USER_LOAD_SOFT, EventType.USER_LOGIN])
      this.listen(event, () => this.forceUpdate());
  }

  private optionsOf(screen: Screens): TabOptions {
    // A set's own look goes before the common one.
    const look = this.props.tabs.looks?.[screen] ?? tabLooks[screen];
    if (!look) return {};
    const { badge: Badge } = look;
    return {
      // `larger` is added to the bar's size: 22 with a `larger` of 4 gives 26.
      tabBarIcon: ({ size, ...rest }) => (
        <View>
          {renderTabBarIcon(this.colors.primaryAccent, { ...rest, size: size + (look.larger ?? 0) }, look.icon)}
          {Badge && <Badge />}
        </View>
      ),
      tabBarAccessibilityLabel: typeof look.title === 'function' ? look.title() : texts[look.title],
      tabBarTestID: `tab-${screen}`,
    };
  }

  override render() {
    const { tabs } = this.props;
    return (
      <Tab.Navigator initialRouteName={firstTabOf(tabs)} tabBar={props => renderTabComponent(props, tabs.isVisible)}>
        {tabs.screens.filter(isBuilt).map(screen => (
          <Tab.Screen key={screen} name={screen} component={frameOf(screen)} options={this.optionsOf(screen)} />
        ))}
      </Tab.Navigator>
    );
  }
}

const Shell = withAppearance(MainTabs);
/**
 * Keyed by the identity of the set: an equal copy would get another component, and React would
 * mount its screens afresh.
 */
const shells = new Map<TabSet, ComponentType>();

/** The same component at every call, as for other screens. */
export function shellOf(tabs: TabSet): ComponentType {
  let shell = shells.get(tabs);
  if (!shell) shells.set(tabs, (shell = () => <Shell tabs={tabs} />));
  return shell;
}
