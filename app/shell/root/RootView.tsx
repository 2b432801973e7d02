import { DefaultTheme, NavigationContainer, type NavigationContainerRefWithCurrent } from '@react-navigation/native';
import { type Ref, useSyncExternalStore } from 'react';
import { Dimensions, StatusBar, StyleSheet, View } from 'react-native';
import { initialWindowMetrics, SafeAreaInsetsContext, SafeAreaProvider } from 'react-native-safe-area-context';
import { texts } from '@/foundation/texts/Localization';
import type { Message } from '@/models/notifications/Message';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { AppearanceManager, ApplicationTheme } from '@/ui/base/AppearanceManager';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { SheetHost } from '@/ui/sheets/SheetHost';
import { getOverlays, watchOverlays } from '../business';
import { getRoutes } from '../features';
import type { NavigationState } from '../navigation/NavigationState';
import type { NavigationTree } from '../navigation/navigationTree';
import { Stack } from '../navigation/routes';
import { ApplicationManager } from '../session/ApplicationManager';
import { dressPage } from './dressPage';
import ForceUpdateOverlay from './ForceUpdateOverlay';
import NotificationComponent from './NotificationComponent';
import { placeOfOverlays } from './placeOfOverlays';
import SessionRefreshRetryOverlay from './SessionRefreshRetryOverlay';
import { noteTouch } from './touches';

interface RootProps {
  navigationState: NavigationState;
  session: number;
  /** The server has ended the session already. */
  isLost: boolean;
  navigationRef: NavigationContainerRefWithCurrent<ReactNavigation.RootParamList>;
  notificationRef: Ref<{ present(notice: Message): void }>;
  onStateChange: (tree?: NavigationTree) => void;
  /** From now on there are screens, and others can be opened. */
  onReady: () => void;
}

/** Browsers measure their insets only once something is drawn; until then nothing would be. */
const metrics = initialWindowMetrics ?? {
  frame: { x: 0, y: 0, ...Dimensions.get('window') },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

interface OverlaysProps {
  /** How much of the window the open sheets take. */
  taken: number;
  navigation: RootProps['navigationRef'];
}

/** What features have to say over any screen, as soon as they are here. */
function Overlays({ taken, navigation }: OverlaysProps) {
  const overlays = useSyncExternalStore(watchOverlays, getOverlays);
  const screen = useSyncExternalStore(
    tell => navigation.addListener('state', tell),
    () => (navigation.isReady() ? (navigation.getCurrentRoute() as { name: string } | undefined)?.name : undefined),
  );
  return (
    <View style={[StyleSheet.absoluteFill, placeOfOverlays(taken, screen)]} pointerEvents="box-none">
      {overlays.map(Overlay => (
        <Overlay key={Overlay.displayName} />
      ))}
    </View>
  );
}

/**
 * Everything that can be seen, in the look of the moment. From below: the screens, then sheets and dialogs, then what
 * features have to say over any of them, then notifications, and last the word that this build is too old.
 */
class RootView extends BaseComponent<RootProps> {
  override componentDidMount() {
    this.dress();
  }

  override componentDidUpdate() {
    this.dress();
  }

  private get dark() {
    return AppearanceManager.getInstance().getApplicationTheme() === ApplicationTheme.DARK;
  }

  private dress() {
    dressPage({ dark: this.dark, background: this.colors.primaryBackground, language: texts.getLanguage() });
  }

  /** Takes it from nobody. */
  private handleOnTouch = () => {
    noteTouch();
    return false;
  };

  private renderOverlays = (taken: number) => <Overlays taken={taken} navigation={this.props.navigationRef} />;

  override render() {
    const { navigationState, session, isLost, navigationRef, notificationRef, onStateChange, onReady } = this.props;
    const background = this.colors.primaryBackground;
    return (
      <SafeAreaProvider initialMetrics={metrics} style={{ backgroundColor: background }}>
        <StatusBar barStyle={this.dark ? 'light-content' : 'dark-content'} />
        <SafeAreaInsetsContext.Consumer>
          {insets => {
            if (insets) ApplicationManager.getInstance().setInsets(insets);
            return null;
          }}
        </SafeAreaInsetsContext.Consumer>
        <NavigationContainer
          ref={navigationRef}
          theme={{ ...DefaultTheme, colors: { ...DefaultTheme.colors, background } }}
          documentTitle={{ enabled: false }}
          onStateChange={onStateChange}
          onReady={onReady}
        >
          <View style={this.theme.flex_1} onStartShouldSetResponderCapture={this.handleOnTouch}>
            <SheetHost above={this.renderOverlays}>
              <Stack.Navigator screenOptions={{ headerShown: false }}>
                <Stack.Group navigationKey={`session-${session}`}>
                  {getRoutes().handleRoutes(navigationState)}
                </Stack.Group>
              </Stack.Navigator>
              <SessionRefreshRetryOverlay isLost={isLost} />
            </SheetHost>
          </View>
        </NavigationContainer>
        <NotificationComponent ref={notificationRef as never} navigation={navigationRef} />
        <ForceUpdateOverlay />
      </SafeAreaProvider>
    );
  }
}

const DressedRoot = withAppearance(RootView);

export default (props: RootProps) => (
  <AppearanceProvider>
    <DressedRoot {...props} />
  </AppearanceProvider>
);
