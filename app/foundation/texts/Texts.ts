/** One interface text in its four languages, side by side so that none can lack one. */
export interface Text {
  es: string;
  en: string;
  zh: string;
  ca: string;
  /** In Spanish as Dominicans speak it, where they call a thing by another name. */
  do?: string;
}
export type Texts = Record<string, Text>;
