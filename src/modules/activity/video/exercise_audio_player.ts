import { soundEffectPlay } from '@/infra/audio/sound_effect_play';

export class ExerciseAudioPlayer {
  /** Plays the right or wrong answer sound, which stops every other medium. */
  static playAnswer(isRight: boolean | null | undefined): void {
    void soundEffectPlay(`assets/audio/learn_${isRight ? 'correct' : 'wrong'}.mp3`);
  }
}
