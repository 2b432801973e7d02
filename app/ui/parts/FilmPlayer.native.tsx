import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import type { FilmPlayerProps } from './FilmPlayerProps';

/** Plays a film at once, and stops with the application. */
export const FilmPlayer = ({
  source,
  ambient,
  whole = !ambient,
  loop,
  paused,
  onEnd,
  onError,
  style,
}: FilmPlayerProps) => {
  const player = useVideoPlayer(source, one => {
    one.loop = !!loop;
    one.muted = !!ambient;
    one.audioMixingMode = ambient ? 'mixWithOthers' : 'auto';
    one.staysActiveInBackground = false;
  });
  useEffect(() => {
    if (paused) player.pause();
    else player.play();
  }, [player, paused]);
  useEventListener(player, 'playToEnd', () => onEnd?.());
  useEventListener(player, 'statusChange', ({ error }) => error && onError?.(error));
  return (
    <VideoView
      player={player}
      nativeControls={!ambient}
      contentFit={whole ? 'contain' : 'cover'}
      style={[StyleSheet.absoluteFill, style]}
    />
  );
};
