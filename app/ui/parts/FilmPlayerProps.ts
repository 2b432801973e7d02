import type { StyleProp, ViewStyle } from 'react-native';

export interface FilmSource {
  uri: string;
  headers?: Record<string, string>;
}

export interface FilmPlayerProps {
  source: FilmSource;
  /** Nobody has asked for it: it fills its place, without a sound and without buttons. */
  ambient?: boolean;
  /** Nothing is cut off to fill its place, as for films that people have asked for. */
  whole?: boolean;
  loop?: boolean;
  paused?: boolean;
  onEnd?: () => void;
  onError?: (failure: unknown) => void;
  style?: StyleProp<ViewStyle>;
}
