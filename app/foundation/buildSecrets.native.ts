/** Secrets of the build that only an installed application may carry. An absent one switches its feature off. */
export const SUNBAY_SECRET_KEY = process.env.EXPO_PUBLIC_SUNBAY_SECRET_KEY ?? '';
