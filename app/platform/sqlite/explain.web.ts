/** Plain elements, since the application itself cannot start without its databases. */
export const explain = (title: string, text: string) => {
  const cover = document.createElement('div');
  cover.setAttribute('role', 'alertdialog');
  cover.dataset.testid = 'databases-taken';
  // Canvas and CanvasText are the browser's own colours, which follow its light or dark scheme.
  cover.style.cssText =
    'position:fixed;inset:0;z-index:9999;display:grid;place-content:center;gap:12px;padding:32px;text-align:center;' +
    'font:16px system-ui;color-scheme:light dark;background:Canvas;color:CanvasText';
  const heading = document.createElement('strong');
  heading.textContent = title;
  // Strings given to `append` become text nodes, so markup in the text is shown as written.
  cover.append(heading, text);
  document.body.append(cover);
};
