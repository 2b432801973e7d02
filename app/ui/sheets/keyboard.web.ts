/** Tells how much of the window's lower end the soft keyboard covers. Returns how to stop. */
export const watchKeyboard = (tell: (covered: number) => void) => {
  const view = window.visualViewport;
  if (!view) return () => {};
  const measure = () => {
    // A page zoomed in by two fingers shows less too.
    const covered = view.scale > 1 ? 0 : window.innerHeight - view.height - view.offsetTop;
    tell(covered > 100 ? Math.round(covered) : 0);
  };
  measure();
  view.addEventListener('resize', measure);
  return () => view.removeEventListener('resize', measure);
};
