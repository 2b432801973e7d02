import type { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import type { Call } from './call';
import type { Resource } from './resources';
import type { Shown } from './shown';

/** Answers a call. What it writes before it first waits for something is written whole, or not at all. */
export type Answer = (call: Call) => unknown;

/** Whom an address lets in, and what those may read who do not work for the account. */
export interface Admission {
  readonly to: 'staff' | 'managers' | 'customers' | 'anybody';
  readonly permission?: BusinessRolePermissionsEnum;
  readonly reads?: Shown;
  /** Entries of the launcher of which one must be hers, where nothing else leads here. */
  readonly entries?: readonly BusinessRolePermissionsEnum[];
  /** Answers a device that waits for the next person too. */
  readonly atDoor?: boolean;
}
export interface Rule extends Admission {
  readonly answer: Answer;
  /** All collections that the answer is made of. */
  readonly madeOf?: readonly string[];
}
/** A collection that is only kept: the team reads it, and those named here change it. */
export interface Kept extends Admission {
  readonly resource: Resource;
}

function admit(admission: Admission, what: Answer | Resource): any {
  return typeof what === 'function' ? { ...admission, answer: what } : { ...admission, resource: what };
}

/** The whole team of the account. Professionals who work alone are their own team, and so is everybody for herself. */
export function byStaff(answer: Answer): Rule;
export function byStaff(resource: Resource): Kept;
export function byStaff(what: Answer | Resource) {
  return admit({ to: 'staff' }, what);
}

/** Administrators and managers, and members whose role has the permission. */
export function byManager(answer: Answer): Rule;
export function byManager(resource: Resource): Kept;
export function byManager(permission: BusinessRolePermissionsEnum, answer: Answer): Rule;
export function byManager(permission: BusinessRolePermissionsEnum, resource: Resource): Kept;
export function byManager(first: BusinessRolePermissionsEnum | Answer | Resource, what?: Answer | Resource) {
  return what
    ? admit({ to: 'managers', permission: first as number }, what)
    : admit({ to: 'managers' }, first as Answer);
}

/** Everybody who has signed in. Whoever does not work for the account reads the listed fields only. */
export const byCustomerToo = (reads: Shown, answer: Answer): Rule => ({ to: 'customers', reads, answer });

/** Also for a till that its last user has left: `atDoor(byStaff(…))`. Whoever stands before it may be anybody. */
export const atDoor = (rule: Rule): Rule => ({ ...rule, atDoor: true });

/**
 * For what people see only behind an entry of the launcher, or one of several: `inLauncher([LAUNCHER_BATCHES],
 * byStaff(…))`. Whoever has a role that does not list it is refused here as she is there. Around a collection it holds for
 * the rules about that, too, unless they say something else.
 */
export const inLauncher = <Declared extends Admission>(
  entries: readonly BusinessRolePermissionsEnum[],
  declared: Declared,
): Declared => ({ ...declared, entries });

/** For what tills need of such a collection, whatever the role of the person lists. */
export const atWork = (rule: Rule): Rule => inLauncher([], rule);

/** For answers of megabytes: whoever has the newest one is told so, and gets nothing. */
export const unlessKnown = (madeOf: readonly string[], rule: Rule): Rule => ({ ...rule, madeOf });

/** Without signing in; the answer has the listed fields only. */
export const byAnybody = (reads: Shown, answer: Answer): Rule => ({ to: 'anybody', reads, answer });
