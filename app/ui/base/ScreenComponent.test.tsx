/*
 * Drives a small screen through the loads and commands of its base class, with every answer given
 * by hand. Each request puts its `resolve` and `reject` into `asked`, in the order of asking, so
 * `asked[0]` is the load that mounting starts and later entries come from events, retries or
 * presses. The tests settle these in an order of their choice, then read the text and the overlay.
 * Fake timers stand in for the delays of the base class.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { Text } from 'react-native';
import { EventManager } from '@/foundation/EventManager';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { keepScreenFile } from '@/shell/navigation/screenFiles';
import ButtonComponent from '../controls/ButtonComponent';
import { SheetHost } from '../sheets/SheetHost';
import AppearanceProvider from './AppearanceContext';
import { withAppearance } from './BaseComponent';
import { ScreenComponent } from './ScreenComponent';

jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));

type Answer = { resolve: (text: string) => void; reject: (failure: Error) => void };
let asked: Answer[];
const ask = () => new Promise<string>((resolve, reject) => asked.push({ resolve, reject }));

class OrdersView extends ScreenComponent<{ onSaved?: () => void }, { text: string }> {
  override state = { text: 'before' };
  override componentDidMount() {
    this.listen('TAX_CHANGED', this.loadData);
    this.loadData();
  }
  loadData = () => this.load('OrdersView/loadData', ask, text => this.setState({ text }));
  handleOnPressSave = () =>
    this.act('OrdersView/handleOnPressSave', ask, text => {
      this.setState({ text });
      this.props.onSaved?.();
    });
  override render() {
    return this.frame(
      { title: 'Orders' },
      <>
        <Text testID="text">{this.state.text}</Text>
        <ButtonComponent title="Save" onPress={this.handleOnPressSave} allwaysTouchable testID="save" />
      </>,
    );
  }
}
const Screen = withAppearance(OrdersView);

const open = (onSaved?: () => void) => {
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <Screen onSaved={onSaved} />
      </SheetHost>
    </AppearanceProvider>,
  );
  return {
    ...view,
    text: () => view.getByTestId('text').textContent,
    isBusy: () => !!view.container.querySelector('[aria-busy=true]'),
  };
};
const reload = () => act(() => EventManager.getInstance().dispatchEvent('TAX_CHANGED', {} as never));
const settle = (ms = 300) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));

beforeEach(() => {
  jest.useFakeTimers();
  asked = [];
});
afterEach(() => jest.useRealTimers());

it('shows the newest answer, and waits for it under the overlay', async () => {
  const { text, isBusy } = open();
  reload();
  // The second load has taken over the turn of the shared tag, so its answer alone lifts the
  // overlay. The older answer, coming last, finds its turn gone and is not applied.
  await act(async () => asked[1].resolve('new'));
  expect(isBusy()).toBe(false);
  await act(async () => asked[0].resolve('old'));
  expect(text()).toBe('new');
});

it('keeps what it shows when a load fails, and tries again half a second after the press', async () => {
  const { text, isBusy, getByText } = open();
  await act(async () => asked[0].resolve('shown'));
  reload();
  await act(async () => asked[1].reject(new Error('offline')));
  expect([text(), isBusy()]).toEqual(['shown', false]);
  fireEvent.click(getByText('Try again'));
  await settle(499);
  // The retry waits on a 500 ms timer: after 499 ms there are still the two requests from mounting
  // and reloading, and one millisecond later the third goes out.
  expect(asked).toHaveLength(2);
  await settle(1);
  await act(async () => asked[2].resolve('again'));
  expect(text()).toBe('again');
});

it('runs a command once at a time and shows why it failed', async () => {
  const { getByTestId, getByText, isBusy } = open();
  await act(async () => asked[0].resolve('shown'));
  fireEvent.click(getByTestId('save'));
  fireEvent.click(getByTestId('save'));
  // Two requests are the first load and one save: the second press finds the tag still running and
  // returns before it asks.
  expect([asked.length, isBusy()]).toEqual([2, true]);
  await act(async () => asked[1].reject(new Error('No stock left.')));
  expect(getByText(/No stock left\.$/)).toBeTruthy();
  expect(isBusy()).toBe(false);
});

it('stays covered after a command until the screen to which it leads is open', async () => {
  let arrive = () => {};
  // The file stays on its way until `arrive` is called, which holds back the dispatch, and with it
  // the end of the command's wait.
  keepScreenFile(Screens.TIP, () => new Promise(resolve => (arrive = () => resolve({ default: () => null }))));
  const navigation = { dispatch: jest.fn() };
  const { getByTestId, isBusy } = open(() => void navigate(navigation, Screens.TIP));
  await act(async () => asked[0].resolve('shown'));
  fireEvent.click(getByTestId('save'));
  await act(async () => asked[1].resolve('saved'));
  expect([isBusy(), navigation.dispatch.mock.calls.length]).toEqual([true, 0]);
  await act(async () => arrive());
  expect([isBusy(), navigation.dispatch.mock.calls.length]).toEqual([false, 1]);
});

it('asks nothing and shows nothing once it has been left', async () => {
  const { unmount } = open();
  await act(async () => asked[0].reject(new Error('offline')));
  // This press only starts the retry timer. Unmounting must clear it and end the subscription, or
  // the reload and the 1000 ms that follow would add requests to the first.
  fireEvent.click(document.querySelector('[data-testid=error-dialog-positive]')!);
  unmount();
  reload();
  await settle(1000);
  expect(asked).toHaveLength(1);
});
