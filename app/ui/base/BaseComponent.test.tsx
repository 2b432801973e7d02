/*
 * Checks how components get their colours and styles from the palette in force, and how they
 * follow when it changes. All tests share the one AppearanceManager, which is set to dark before
 * each; a test then switches the look or the role of the device and compares the drawn text and
 * computed colours with the palettes.
 */
import { act, render } from '@testing-library/react';
import { StyleSheet, Text } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
import { darkColors, lightColors, type Palette } from '@/foundation/palette';
import { provideSession, session } from '@/foundation/session';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import LabelComponent from '../parts/LabelComponent';
import AppearanceProvider from './AppearanceContext';
import { AppearanceManager, ApplicationTheme } from './AppearanceManager';
import { BaseComponent, registerStylesFactory, withAppearance } from './BaseComponent';

// With nothing stored, the provider's initialize() cannot bring in another look during a test.
jest.mock('@/foundation/store/DatabaseManager', () => ({
  DatabaseManager: { getInstance: () => ({ getPreference: async () => null }) },
}));

const appearance = AppearanceManager.getInstance();
const mounted = jest.fn();

const Screen = withAppearance(
  class extends BaseComponent {
    override componentDidMount() {
      mounted();
    }
    override render() {
      // Writes the name of the logo variant as text, so a test can see which palette was used, and
      // takes its colour from the styles factory.
      return <Text style={this.styles.title}>{this.colors.logoType}</Text>;
    }
  },
  (colors: Palette) => ({ title: { color: colors.primaryText } }),
);

/**
 * Computed styles give colours as rgb(), palettes as hex: #1a2b3c becomes rgb(26, 43, 60).
 */
const rgb = (hex: string) => `rgb(${[1, 3, 5].map(at => Number.parseInt(hex.slice(at, at + 2), 16)).join(', ')})`;
const colorOf = (element: HTMLElement) => getComputedStyle(element).color;

beforeEach(() => appearance.show(ApplicationTheme.DARK));

it('redraws screens and unchanged rows in the new palette without mounting them again', () => {
  const view = render(
    <AppearanceProvider>
      <Screen />
      <LabelComponent label="Name" />
    </AppearanceProvider>,
  );
  expect(colorOf(view.getByText('dark'))).toBe(rgb(darkColors.primaryText));

  act(() => appearance.show(ApplicationTheme.LIGHT));

  expect(colorOf(view.getByText('light'))).toBe(rgb(lightColors.primaryText));
  expect(colorOf(view.getByText('Name'))).toBe(rgb(lightColors.secondaryText));
  // The switch has to redraw the mounted screen; mounting it anew would lose its state.
  expect(mounted).toHaveBeenCalledTimes(1);
});

it('draws a row that was built before the switch in the palette it is mounted in', () => {
  // Built while the look is dark and mounted after the switch, so colours fixed at construction
  // would show here.
  const row = new LabelComponent({ label: 'Name', fixedHeight: true });
  appearance.show(ApplicationTheme.LIGHT);
  const view = render(<AppearanceProvider>{row.renderComponent()}</AppearanceProvider>);
  expect(colorOf(view.getByText('Name'))).toBe(rgb(lightColors.secondaryText));
  // The size that the row reports must equal the height it is drawn with.
  expect(view.container.querySelector(`[style*="height: ${row.getSize()}px"]`)).not.toBeNull();
});

it('stays light while the device works as the reduced point of sale, whatever look was chosen', () => {
  const change = (focus: ApplicationFocus) => {
    provideSession({ ...session(), getApplicationFocus: () => focus });
    // The manager ignores the payload and works out the colours again from the focus provided
    // above.
    EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_CHANGED, 'any');
    return appearance.getColors().logoType;
  };
  expect(change(ApplicationFocus.LITE)).toBe('light');
  appearance.show(ApplicationTheme.DARK);
  expect(appearance.getColors().logoType).toBe('light');
  // The dark choice made in the lite role was kept, and takes effect once that role ends.
  expect(change(ApplicationFocus.NONE)).toBe('dark');
});

it('dresses a component without styles of its own in colours and fragments alone', () => {
  const Plain = withAppearance(
    class extends BaseComponent {
      override render() {
        const { marginHorizontal } = StyleSheet.flatten(this.theme.mh24);
        return <Text>{`${this.colors.logoType} ${marginHorizontal} ${this.styles}`}</Text>;
      }
    },
  );
  // Drawn without a provider, so no context supplies the colours. With no factory, styles stay
  // undefined.
  expect(render(<Plain />).container.textContent).toBe('dark 24 undefined');
});

it('adds the styles of a class to those of its parents', () => {
  class Page extends BaseComponent {
    override render() {
      const { wide, own } = this.styles;
      return <Text>{`${wide.width} ${own?.width}`}</Text>;
    }
  }
  registerStylesFactory(Page, () => ({ wide: { width: 1 }, own: { width: 2 } }));
  const Special = withAppearance(class extends Page {}, () => ({ own: { width: 3 } }));
  // Width 1 comes from the parent's factory; for the shared name the subclass wins, 3 over 2.
  expect(render(<Special />).container.textContent).toBe('1 3');
});
