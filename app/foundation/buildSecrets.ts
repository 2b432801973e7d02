/** Whatever a browser loads can be read by anybody, so pages carry none of the build's secrets. */
export const SUNBAY_SECRET_KEY: string = '';
