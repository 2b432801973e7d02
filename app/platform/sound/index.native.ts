/*
 * Plays tunes from sound files that it writes itself. The first play of a tune computes its
 * samples, stores them as a file in the cache folder and creates a player; later plays wind that
 * same player back.
 */
import { type AudioPlayer, createAudioPlayer } from 'expo-audio';
import { File, Paths } from 'expo-file-system';
import type { SoundPlayer, Tune } from './contract';
import { SAMPLE_RATE, samplesOf } from './samples';

const HEADER_LENGTH = 44;

/** A sound file of one channel with 16 bits a sample. */
function toWave(tune: Tune) {
  const samples = samplesOf(tune);
  // Two bytes for each sample: 2,205 samples, a tenth of a second, make 44 + 4,410 = 4,454 bytes.
  const file = new DataView(new ArrayBuffer(HEADER_LENGTH + samples.length * 2));
  const write = (at: number, text: string) => {
    for (let on = 0; on < text.length; on++) file.setUint8(at + on, text.charCodeAt(on));
  };
  write(0, 'RIFF');
  // The length leaves out the first 8 bytes, the mark and this number itself. Numbers in this
  // format have their low byte first, hence `true` throughout.
  file.setUint32(4, file.byteLength - 8, true);
  write(8, 'WAVEfmt ');
  file.setUint32(16, 16, true);
  file.setUint16(20, 1, true);
  file.setUint16(22, 1, true);
  file.setUint32(24, SAMPLE_RATE, true);
  file.setUint32(28, SAMPLE_RATE * 2, true);
  file.setUint16(32, 2, true);
  file.setUint16(34, 16, true);
  write(36, 'data');
  file.setUint32(40, samples.length * 2, true);
  // The samples peak at 0.6, so the largest number written is about 19,660 and fits into 16 bits.
  for (let at = 0; at < samples.length; at++) file.setInt16(HEADER_LENGTH + at * 2, samples[at] * 32_767, true);
  return new Uint8Array(file.buffer);
}

/**
 * Found by the identity of the tune object, not by its notes: a tune built anew for each call
 * would get a new player each time.
 */
const players = new Map<Tune, AudioPlayer>();

function playerOf(tune: Tune) {
  let player = players.get(tune);
  if (!player) {
    const file = new File(Paths.cache, `tune-${tune.notes.join('-')}-${tune.length}.wav`);
    file.create({ overwrite: true });
    file.write(toWave(tune));
    players.set(tune, (player = createAudioPlayer({ uri: file.uri })));
  }
  return player;
}

export const sound: SoundPlayer = {
  play(tune) {
    const player = playerOf(tune);
    // A player that has finished stays at its end and would not sound again without being wound
    // back.
    player.seekTo(0).then(() => player.play());
  },
  isMuted: () => false,
  unmute: async () => {},
};
