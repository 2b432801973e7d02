import { sound } from '@/platform/sound';
import type { Tune } from '@/platform/sound/contract';

export const SoundType = { BEEP_UPDATE: 'update', BEEP_CANCEL: 'cancel', BEEP_POSITIVE: 'positive' } as const;
export type SoundType = (typeof SoundType)[keyof typeof SoundType];

const tunes: Record<SoundType, Tune> = {
  update: { notes: [880, 1175, 880, 1175], length: 130 },
  cancel: { notes: [440, 330, 220], length: 220 },
  positive: { notes: [1320], length: 90 },
};

/** The sounds of a workstation, heard over a busy kitchen. */
export class SoundManager {
  private static instance: SoundManager | null = null;
  static getInstance() {
    return (SoundManager.instance ??= new SoundManager());
  }

  play(type: SoundType) {
    sound.play(tunes[type]);
  }
  isMuted = () => sound.isMuted();
  /** Call it from a touch, and let people hear that it has worked. */
  async unmute() {
    await sound.unmute();
    this.play(SoundType.BEEP_POSITIVE);
  }
}
