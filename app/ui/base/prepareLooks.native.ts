import { loadAsync } from 'expo-font';
import { error } from '@/foundation/logs/errors';
import { fontFiles } from './fonts';

/** Registers the faces. Texts drawn before they are ready appear in the device's own face. */
export const prepareLooks = () => {
  loadAsync(fontFiles).catch(failure => error('prepareLooks', failure));
};
