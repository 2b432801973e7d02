import { accountsOf, actsFor, type Caller, findsEntry, forbidden, hasRight, JsonText, missing } from './call';
import type { OwnerPath, Records } from './records';
import { pick } from './shown';
import type { Admission } from './who';

/**
 * What one caller may do at one address. Every account that the call touches is entered first: the declaration of the
 * address decides who gets in, and whether the answer leaves whole.
 */
export class Access {
  /** Whether the caller works for all accounts that were entered; null before the first. */
  private isWhole: boolean | null = null;

  constructor(
    private readonly records: Records,
    readonly caller: Caller,
    private readonly admission: Admission,
  ) {}

  get isForManagers() {
    return this.admission.to === 'managers';
  }

  /** Answers whether the caller works for the account; else she is let in as a customer, or not at all. */
  enter(owner: OwnerPath, refusal = missing): boolean {
    const { to, permission, entries } = this.admission;
    const isStaff = actsFor(this.caller, owner);
    const isForTeam = to === 'staff' || to === 'managers';
    if (!isStaff && isForTeam) throw refusal();
    if (to === 'managers' && !hasRight(this.records, this.caller, owner, permission)) throw forbidden();
    if (isStaff && entries?.length && !this.findsOneOf(entries, owner)) throw forbidden();
    this.isWhole = isStaff && this.isWhole !== false;
    return isStaff;
  }

  /**
   * All accounts that the caller works for, for what people read of themselves. Her own address tells nothing that the role
   * which a business gave her keeps from her there.
   */
  accounts(): OwnerPath[] {
    const { entries } = this.admission;
    return accountsOf(this.caller).filter(owner => !entries?.length || this.findsOneOf(entries, owner));
  }

  private findsOneOf = (entries: NonNullable<Admission['entries']>, owner: OwnerPath) =>
    entries.some(entry => findsEntry(this.records, this.caller, owner, entry));

  /** The answer as this caller may read it. An address for the team answers nothing before it knows for whose team. */
  show(answer: unknown): unknown {
    if (this.isWhole) return answer;
    if (!this.admission.reads) throw forbidden();
    return pick(
      this.admission.reads,
      answer instanceof JsonText ? JSON.parse(answer.text) : answer,
      this.caller.user.id,
    );
  }
}
