import { View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import type { Screens } from './Screens';
import { fetchScreen } from './screenFiles';
import type { TabBarProps, TabOptions } from './Tab';

const ICON_SIZE = 22;

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', backgroundColor: colors.specialContent },
  tab: { flex: 1, height: 50, alignItems: 'center', justifyContent: 'center' },
});
const round = { width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: 18 } as const;

type Look = Parameters<NonNullable<TabOptions['tabBarIcon']>>[0];

/** The glyph of a tab; the current one stands on a disc. */
export const renderTabBarIcon = (accent: string, { focused, color, size }: Look, icon: string) => (
  <View style={[round, focused && { backgroundColor: accent }]}>
    <Icon name={icon} size={size} color={color} />
  </View>
);

/** The bar below the main screens: icons alone, each as wide as the others. */
class TabBarComponent extends BaseComponent<TabBarProps> {
  /** Pressed last: an earlier one whose file comes late calls nobody back. */
  private wanted = '';

  handleOnPress = async ({ key, name }: { key: string; name: string }) => {
    const { navigation } = this.props;
    const { defaultPrevented } = navigation.emit({ type: 'tabPress', target: key, canPreventDefault: true });
    if (defaultPrevented) return;
    this.wanted = key;
    await fetchScreen(name as Screens).catch(failure => error('TabBarComponent/handleOnPress', failure));
    if (this.wanted !== key) return;
    // A hidden tab may be the open one while the bar marks another, so the marked one leads somewhere too.
    navigation.navigate(name);
  };

  renderTab(route: { key: string; name: string }, focused: boolean) {
    const { descriptors, navigation } = this.props;
    const { tabBarIcon, tabBarAccessibilityLabel, tabBarTestID } = descriptors[route.key].options;
    return (
      <Touchable
        key={route.key}
        style={this.styles.tab}
        accessibilityLabel={tabBarAccessibilityLabel}
        aria-current={focused ? 'page' : undefined}
        onPress={() => this.handleOnPress(route)}
        onLongPress={() => navigation.emit({ type: 'tabLongPress', target: route.key })}
        testID={tabBarTestID}
      >
        {tabBarIcon?.({
          focused,
          color: focused ? this.colors.textOnDark : this.colors.primaryText,
          size: ICON_SIZE,
        })}
      </Touchable>
    );
  }

  override render() {
    const { routes, index } = this.props.state;
    if (this.props.descriptors[routes[index].key].options.tabBarVisible === false) return null;
    return (
      <SafeAreaInsetsContext.Consumer>
        {insets => (
          <View
            role="navigation"
            style={[
              this.styles.container,
              { paddingLeft: insets?.left, paddingRight: insets?.right, paddingBottom: insets?.bottom },
            ]}
          >
            {routes.map((route, place) => this.renderTab(route, place === index))}
          </View>
        )}
      </SafeAreaInsetsContext.Consumer>
    );
  }
}

const Bar = withAppearance(TabBarComponent, styles);
export default Bar;

/** The bar with the tabs that the person may see. One tab alone needs none. */
export function renderTabComponent(props: TabBarProps, isVisible: (screen: Screens) => boolean) {
  const { state } = props;
  const routes = state.routes.filter(({ name }) => isVisible(name as Screens));
  if (routes.length < 2) return null;
  const index = Math.max(0, routes.indexOf(state.routes[state.index]));
  return <Bar {...props} state={{ ...state, routes, index }} />;
}
