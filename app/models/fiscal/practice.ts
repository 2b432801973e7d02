/** The offices have pages of their own for trials: what can be verified there was never told to a real one. */
export const isPracticeAddress = (address: string | null | undefined) =>
  /^https:\/\/(prewww\d?\.aeat\.es|\w+\.dgii\.gov\.do\/testecf)\//.test(address ?? '');
