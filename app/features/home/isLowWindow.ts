import { Dimensions } from 'react-native';

const LOW = 700;

/** Payment terminals show half of what a phone does. */
export const isLowWindow = () => Dimensions.get('window').height < LOW;
