import { soundEffectPlay } from '@/infra/audio/sound_effect_play';
import { isInView } from '@/infra/base';
import type { BuildContext } from '@/toolkit';

export class ExerciseAudioPlayer {
  /** Plays the right or wrong answer sound, which stops every other medium; nothing if the page is out of view. */
  static playAnswer(isRight: boolean | null | undefined, context?: BuildContext): void {
    if (context && !isInView(context)) return;
    void soundEffectPlay(`assets/audio/learn_${isRight ? 'correct' : 'wrong'}.mp3`);
  }
}
