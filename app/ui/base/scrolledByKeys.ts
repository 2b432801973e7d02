/** For a strip with nothing to press in it: without a finger or a mouse, the arrow keys move it. */
export const scrolledByKeys = (label: string) => ({ tabIndex: 0, role: 'region', 'aria-label': label }) as const;
