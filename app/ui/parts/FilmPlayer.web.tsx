import { type CSSProperties, createElement, useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import type { FilmPlayerProps } from './FilmPlayerProps';

/** Plays a film at once. A browser keeps one with sound waiting that nobody has asked for. */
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
  const film = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    if (paused) film.current?.pause();
    // Whoever leaves meanwhile has ended it.
    else film.current?.play().catch(() => {});
  }, [paused]);
  const look = StyleSheet.flatten(style) as CSSProperties;
  return createElement('video', {
    ref: film,
    src: source.uri,
    muted: ambient,
    controls: !ambient,
    loop,
    playsInline: true,
    onEnded: onEnd,
    onError: () => onError?.(film.current?.error),
    style: { width: '100%', height: '100%', objectFit: whole ? 'contain' : 'cover', ...look },
  });
};
