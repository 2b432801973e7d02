/** One interface text in its four languages, side by side so that none can lack one. */
export interface Text {
  es: string;
  en: string;
  zh: string;
  ca: string;
}
export type Texts = Record<string, Text>;
