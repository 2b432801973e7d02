import type { Screens } from '@/shell/navigation/Screens';

/** A setting that somebody looked for among the features, and the page on which it stands. */
export interface FoundSetting {
  id: string;
  title: string;
  subtitle: string;
  icon: string;
  screen: Screens;
  params?: object;
}
type Search = (text: string) => Promise<FoundSetting[]>;

let search: Search = async () => [];

/** The settings join here: they know their own words. */
export const provideSettingSearch = (own: Search) => {
  search = own;
};
export const findSettings: Search = text => search(text);
