/** Who waits for people to do something, wherever on the screen. */
const watchers = new Set<() => void>();

export const watchTouches = (run: () => void) => {
  watchers.add(run);
  return () => {
    watchers.delete(run);
  };
};

/** Also after a letter that was typed. */
export const noteTouch = () => {
  for (const run of watchers) run();
};
