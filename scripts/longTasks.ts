import type { Device } from '../tests/flows/Device';

/** Runs in the page: notes how long each task kept it busy, if that was longer than 50 ms. */
export const WATCH_TASKS = `new PerformanceObserver(list => {
  (window.tasks ??= []).push(...list.getEntries().map(({ duration }) => duration));
}).observe({ type: 'longtask' });`;

/** The longest since the last time. */
export const takeLongest = (device: Device) =>
  device.page.evaluate<number>('Math.max(0, ...(window.tasks ?? []).splice(0))');
