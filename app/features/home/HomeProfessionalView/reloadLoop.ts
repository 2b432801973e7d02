/** Loads one at a time. However often it is asked meanwhile, one more load answers all of them. */
export class ReloadLoop {
  private requested = false;
  private background = false;
  private running = false;

  constructor(private readonly load: (background: boolean) => Promise<unknown>) {}

  /** A load in the background shows nothing of itself; one that somebody waits for wins over those. */
  async request(background = false): Promise<void> {
    if (!background) this.background = false;
    else if (!this.requested) this.background = true;
    this.requested = true;
    if (this.running) return;
    this.running = true;
    try {
      while (this.requested) {
        const quiet = this.background;
        this.requested = false;
        this.background = false;
        await this.load(quiet);
      }
    } finally {
      this.running = false;
      if (this.requested) this.request(this.background);
    }
  }
}
