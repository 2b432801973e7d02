/*
 * Plays tunes through one audio context, made at first use and shared by all calls, since its
 * state also tells whether the page is still silent.
 */
import type { SoundPlayer } from './contract';
import { SAMPLE_RATE, samplesOf } from './samples';

let opened: AudioContext | null = null;
const context = () => (opened ??= new AudioContext());

export const sound: SoundPlayer = {
  play(tune) {
    // Once it is allowed to, it would play what it has missed.
    if (context().state !== 'running') return void context().resume();
    const samples = samplesOf(tune);
    const buffer = context().createBuffer(1, samples.length, SAMPLE_RATE);
    buffer.copyToChannel(samples, 0);
    // A source node can be started only once, so each play makes its own.
    const source = context().createBufferSource();
    source.buffer = buffer;
    source.connect(context().destination);
    source.start();
  },
  isMuted: () => context().state === 'suspended',
  unmute: () => context().resume(),
};
