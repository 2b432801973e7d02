/*
 * Checks the kiosk session with simulated time: the warning and the end, holds during a payment,
 * and the return of the language. The events land in one shared list, which is emptied before each
 * test, so their order can be compared.
 */
import { EventManager, EventType } from '@/foundation/EventManager';
import { Localization } from '@/foundation/texts/Localization';
import { KioskSession } from './kioskSession';

const heard: string[] = [];
const subscribers = [
  EventType.KIOSK_SESSION_ABOUT_TO_EXPIRE,
  EventType.KIOSK_SESSION_EXPIRED,
  EventType.LANGUAGE_CHANGED,
].map(type => EventManager.getInstance().subscribeEvent(type, () => heard.push(type)));
beforeEach(() => {
  jest.useFakeTimers();
  // Empties the same array that the subscribers write to; a new one would not be heard.
  heard.length = 0;
});
afterEach(() => jest.useRealTimers());
afterAll(() => {
  for (const one of subscribers) one.unsubscribe();
  // The language is shared by the whole process, so the last test's choice is undone.
  Localization.setLanguage('en');
});

test('a customer is warned before her time ends, and each start gives her all of it', () => {
  const session = new KioskSession();
  session.start();
  // One second short of the warning, which comes at 180 - 30 = 150 seconds.
  jest.advanceTimersByTime(149_000);
  session.start();
  jest.advanceTimersByTime(149_000);
  expect(heard).toEqual([]);
  // 149 + 31 = 180 seconds after the second start, so both events are due.
  jest.advanceTimersByTime(31_000);
  expect(heard).toEqual(['KIOSK_SESSION_ABOUT_TO_EXPIRE', 'KIOSK_SESSION_EXPIRED']);
});

test('nobody’s time runs out while she pays, also when two wait for it', () => {
  const session = new KioskSession();
  session.start();
  const [letGo, letGoToo] = [session.hold(), session.hold()];
  // While there are holders, a touch starts no timers.
  session.touch();
  letGo();
  jest.advanceTimersByTime(600_000);
  expect(heard).toEqual([]);
  letGoToo();
  jest.advanceTimersByTime(180_000);
  expect(heard).toEqual(['KIOSK_SESSION_ABOUT_TO_EXPIRE', 'KIOSK_SESSION_EXPIRED']);
});

test('a payment that ends after the visit does not begin another one', () => {
  const session = new KioskSession();
  session.start();
  const letGo = session.hold();
  session.end();
  // end has already removed the holder, so letting go finds nothing and restarts nothing.
  letGo();
  jest.advanceTimersByTime(600_000);
  expect(heard).toEqual([]);
});

test('the kiosk speaks its own language again after a customer with another one', () => {
  const session = new KioskSession();
  Localization.setLanguage('ca');
  session.restoreLanguage();
  session.speak('zh');
  session.speak('es');
  expect([session.getLanguage(), session.hasLanguage()]).toEqual(['es', true]);
  session.restoreLanguage();
  expect([Localization.getLanguage(), session.hasLanguage()]).toEqual(['ca', false]);
  // Once each for zh, es and the return to ca; setting the language directly announces nothing.
  expect(heard).toHaveLength(3);
});
