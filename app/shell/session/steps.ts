import { error } from '@/foundation/logs/errors';
import type { ApplicationFocus } from '@/models/accounts/ApplicationFocus';

type Step<Given extends unknown[]> = (...given: Given) => unknown;

/** One moment of the session in which features take part, in the order in which they joined. */
class Steps<Given extends unknown[] = []> {
  private readonly steps: Step<Given>[] = [];

  /** The returned function takes the step out again. */
  add(step: Step<Given>) {
    this.steps.push(step);
    return () => {
      const index = this.steps.indexOf(step);
      if (index >= 0) this.steps.splice(index, 1);
    };
  }

  async run(...given: Given) {
    for (const step of [...this.steps]) await step(...given);
  }

  /** A step that fails is reported and keeps no other from running. */
  async runAll(tag: string, ...given: Given) {
    for (const step of [...this.steps]) await attempt(tag, () => step(...given));
  }
}

/** Does what it can: a failure is reported under the tag and goes no further. */
export async function attempt(tag: string, step: () => unknown) {
  try {
    await step();
  } catch (failure) {
    error(tag, failure);
  }
}

/** Where features join: `sessionSteps.logout.add(() => BatchManager.getInstance().stopAutomaticBatchCloseService())`. */
export const sessionSteps = {
  /** The user and the business are known: load what no sale can do without. A failure ends the start. */
  start: new Steps(),
  /** A full sign-out begins: stop what runs for this person and forget what belongs to her. */
  logout: new Steps(),
  /** The device is about to leave a role for another one. */
  focusLeft: new Steps<[left: ApplicationFocus]>(),
  /** The device has another role now. */
  focusChanged: new Steps<[focus: ApplicationFocus]>(),
};
