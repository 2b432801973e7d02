/** What has to be known of a device to move things on its screen. */
export interface Motion {
  /** Animations run beside the script, and go on while it is busy. */
  hasOwnThread: boolean;
  /** A list scrolls along under the finger that carries something across it, unless it is held still. */
  scrollsWithCarrying: boolean;
}
