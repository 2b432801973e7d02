/** Lets work of the same name follow each other, whatever becomes of it. */
export class Turns {
  private last = new Map<unknown, Promise<unknown>>();

  take<Result>(name: unknown, work: () => Promise<Result>): Promise<Result> {
    const turn = (this.last.get(name) ?? Promise.resolve()).then(work, work);
    this.last.set(name, turn);
    const leave = () => {
      if (this.last.get(name) === turn) this.last.delete(name);
    };
    turn.then(leave, leave);
    return turn;
  }
}
