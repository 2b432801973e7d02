/*
 * Checks what a press on the avatar leads to in each focus. pressAvatar sets up a session and a
 * host that notes the names of its calls, renders the header, presses, and returns the notes with
 * the last dialog presented. Dialog buttons are pressed by calling their handlers directly.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { provideSession, session } from '@/foundation/session';
import HeaderComponent from './HeaderComponent';
import { type HeaderHost, provideHeaderHost } from './HeaderHost';

/**
 * Jest moves jest.mock above the imports and lets its factory use outer variables only if their
 * names begin with mock.
 */
const mockPresent = jest.fn();
jest.mock('../dialogs/DialogComponent', () => {
  const { Component } = jest.requireActual('react');
  return class extends Component {
    present = mockPresent;
    render() {
      return null;
    }
  };
});

/**
 * Taken before a test provides its own session, so each one is spread over the same base.
 */
const nobody = session();
const navigation = { goBack: jest.fn() };

const pressAvatar = async (focus: string, answers: Partial<HeaderHost> = {}) => {
  const calls: string[] = [];
  const note = (name: string) => async () => {
    calls.push(name);
  };
  provideSession({ ...nobody, getApplicationFocus: () => focus });
  provideHeaderHost({
    openProfile: note('openProfile'),
    hasNotifications: () => false,
    openNotifications: note('openNotifications'),
    openCashCount: note('openCashCount'),
    endSession: note('endSession'),
    clockOut: note('clockOut'),
    canComeBack: async () => true,
    canClockOut: async () => true,
    needsCashCount: () => false,
    ...answers,
  });
  const view = render(<HeaderComponent title="Orders" back showAvatar navigation={navigation} testIDPrefix="orders" />);
  // Awaited inside act, so that the promises of the press handler settle before the calls are
  // looked at.
  await act(async () => fireEvent.click(view.getByTestId('orders-button-user-press')));
  const dialog = mockPresent.mock.calls.at(-1)?.[0];
  return { calls, dialog, confirm: () => act(async () => dialog.buttonPositiveOnPress()) };
};

// Without this, a test that expects no dialog would find the one of an earlier test.
beforeEach(() => mockPresent.mockClear());

it.each([
  ['pos', {}, ['endSession']],
  ['operation', { canClockOut: async () => false }, ['endSession']],
  ['none', {}, ['openProfile']],
])('acts at once in the focus %s', async (focus, answers, expected) => {
  const { calls, dialog } = await pressAvatar(focus, answers);
  expect(calls).toEqual(expected);
  expect(dialog).toBeUndefined();
});

it.each([
  ['closes an open shift before the session ends', {}, ['clockOut', 'endSession']],
  ['counts the cash first where that is required', { needsCashCount: () => true }, ['openCashCount']],
])('%s', async (_, answers, expected) => {
  const { calls, confirm } = await pressAvatar('operation', answers);
  // The question alone must not end anything yet.
  expect(calls).toEqual([]);
  await confirm();
  expect(calls).toEqual(expected);
});

it('closes no till that nobody could open again, unless somebody wants that', async () => {
  const { calls, dialog } = await pressAvatar('pos', { canComeBack: async () => false });
  expect(calls).toEqual([]);
  await act(async () => dialog.buttonNegativeOnPress());
  expect(calls).toEqual(['endSession']);
});

it('offers to sign out all the same when the server cannot tell about the shift', async () => {
  const offline = async () => {
    throw new Error('Network Error');
  };
  // The rejection comes before any call is noted, so the later endSession stems from the
  // confirmation alone.
  const { calls, dialog, confirm } = await pressAvatar('operation', { canClockOut: offline });
  expect(dialog.title).toContain('Network Error');
  await confirm();
  expect(calls).toEqual(['endSession']);
});
