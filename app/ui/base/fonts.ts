import { FontFamily } from './FontFamily';

/** The file of each face. */
export const fontFiles: Record<string, number> = {
  [FontFamily.black]: require('@expo-google-fonts/roboto/900Black/Roboto_900Black.ttf'),
  [FontFamily.bold]: require('@expo-google-fonts/roboto/700Bold/Roboto_700Bold.ttf'),
  [FontFamily.medium]: require('@expo-google-fonts/roboto/500Medium/Roboto_500Medium.ttf'),
  [FontFamily.regular]: require('@expo-google-fonts/roboto/400Regular/Roboto_400Regular.ttf'),
  [FontFamily.light]: require('@expo-google-fonts/roboto/300Light/Roboto_300Light.ttf'),
  [FontFamily.thin]: require('@expo-google-fonts/roboto/100Thin/Roboto_100Thin.ttf'),
  [FontFamily.special_regular]: require('@expo-google-fonts/nunito-sans/400Regular/NunitoSans_400Regular.ttf'),
  [FontFamily.special_bold]: require('@expo-google-fonts/nunito-sans/700Bold/NunitoSans_700Bold.ttf'),
  [FontFamily.special_medium]: require('@expo-google-fonts/nunito-sans/600SemiBold/NunitoSans_600SemiBold.ttf'),
  [FontFamily.logo]: require('@expo-google-fonts/pacifico/400Regular/Pacifico_400Regular.ttf'),
};

/** The fonts of the icon families. */
export const iconFonts = {
  community: {
    family: 'material-community',
    file: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/MaterialCommunityIcons.ttf') as number,
  },
};

/** Browsers get the icons that the sources name in a font of their own, and all of them under this name. */
export const wholeFont = (family: string) => `${family}-whole`;
