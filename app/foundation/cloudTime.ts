const HALF_HOUR = 30 * 60_000;

/** How far the cloud's clock is ahead of this device's. */
let ahead = 0;

/** Answers say when they were written. A few minutes change no day that anybody looks at. */
export function noteCloudTime(written: unknown) {
  const by = Date.parse(String(written)) - Date.now();
  if (Number.isFinite(by)) ahead = Math.abs(by) < HALF_HOUR ? 0 : by;
}

/** Now, by the clock that says when something was sold: a tablet that is a day off finds what it has just sold. */
export const cloudNow = () => new Date(Date.now() + ahead);
