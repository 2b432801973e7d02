import {
  createNavigatorFactory,
  type DefaultNavigatorOptions,
  type NavigationProp,
  type NavigatorTypeBagBase,
  type ParamListBase,
  type TabActionHelpers,
  type TabNavigationState,
  TabRouter,
  type TabRouterOptions,
  type TypedNavigator,
  useNavigationBuilder,
} from '@react-navigation/native';
import { type ReactNode, useRef } from 'react';
import { View } from 'react-native';

type TabState = TabNavigationState<ParamListBase>;

/** What a screen says about its tab. */
export interface TabOptions {
  /** False hides the whole bar while the screen is shown. */
  tabBarVisible?: boolean;
  tabBarIcon?: (look: { focused: boolean; color: string; size: number }) => ReactNode;
  tabBarAccessibilityLabel?: string;
  tabBarTestID?: string;
}

type TabEvents = {
  tabPress: { data: undefined; canPreventDefault: true };
  tabLongPress: { data: undefined };
};

export interface TabBarProps {
  state: TabState;
  descriptors: Record<string, { options: TabOptions }>;
  navigation: {
    emit(event: { type: keyof TabEvents; target: string; canPreventDefault?: true }): { defaultPrevented?: boolean };
    navigate(name: string): void;
  };
}

interface TabNavigatorProps
  extends DefaultNavigatorOptions<ParamListBase, undefined, TabState, TabOptions, TabEvents, unknown> {
  tabBar(props: TabBarProps): ReactNode;
}

/** A screen stays as it was left until the application shows other ones; it is drawn once it is first opened. */
function TabNavigator({ tabBar, ...rest }: TabNavigatorProps) {
  const { state, descriptors, navigation, render } = useNavigationBuilder<
    TabState,
    TabRouterOptions,
    TabActionHelpers<ParamListBase>,
    TabOptions,
    TabEvents
  >(TabRouter, rest);
  const opened = useRef(new Set<string>()).current;
  const current = state.routes[state.index].key;
  opened.add(current);
  return render(
    <View style={{ flex: 1 }}>
      <View style={{ flex: 1 }}>
        {state.routes
          .filter(({ key }) => opened.has(key))
          .map(({ key }) => (
            <View key={key} style={{ flex: 1, display: key === current ? 'flex' : 'none' }}>
              {descriptors[key].render()}
            </View>
          ))}
      </View>
      {tabBar({ state, descriptors, navigation: navigation as never })}
    </View>,
  );
}

interface TabTypes extends NavigatorTypeBagBase {
  ParamList: ParamListBase;
  State: TabState;
  ScreenOptions: TabOptions;
  EventMap: TabEvents;
  NavigationList: Record<string, NavigationProp<ParamListBase>>;
  Navigator: typeof TabNavigator;
}

/** Screens side by side, with a bar of the application's own below them. */
export const Tab = createNavigatorFactory(TabNavigator)() as unknown as TypedNavigator<TabTypes>;
