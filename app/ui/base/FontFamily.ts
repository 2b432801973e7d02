/** The faces that the application ships, by the role they play. */
export const FontFamily = {
  black: 'Roboto-Black',
  bold: 'Roboto-Bold',
  medium: 'Roboto-Medium',
  regular: 'Roboto-Regular',
  light: 'Roboto-Light',
  thin: 'Roboto-Thin',
  special_regular: 'NunitoSans10pt-Regular',
  special_bold: 'NunitoSans10pt-Bold',
  special_medium: 'NunitoSans10pt-SemiBold',
  logo: 'Pacifico-Regular',
} as const;
