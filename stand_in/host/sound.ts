/** The stand-in device's loudspeaker: speech and a soft tone. Where the browser has no voice, a caption stands in. */
import type { ClipSpeaker } from '../contract';
import type { World } from './world';

const CHINESE = /\p{Script=Han}/u;
const PITCH = { female: 1.15, male: 0.7 };

export interface SpeechOptions {
  rate?: number;
  voice?: ClipSpeaker['voice'];
  /** False where the app shows the words itself. */
  captioned?: boolean;
}

/** What the browser is saying or has queued, in order. */
let pending: SpeechSynthesisUtterance[] = [];

/** Returns a function that stops this text and no other. */
export function speak(
  { switches, overlay }: Pick<World, 'switches' | 'overlay'>,
  text: string,
  { rate = 1, voice = 'female', captioned = true }: SpeechOptions = {},
): () => void {
  const caption = () => captioned && overlay.caption(text, switches.insets.top);
  const lang = CHINESE.test(text) ? 'zh-CN' : 'en-US';
  const voices = globalThis.speechSynthesis?.getVoices() ?? [];
  if (!switches.sound || !voices.some((one) => one.lang.startsWith(lang.slice(0, 2)))) {
    caption();
    return () => {};
  }
  const utterance = Object.assign(new SpeechSynthesisUtterance(text), { lang, rate, pitch: PITCH[voice] });
  const forget = () => (pending = pending.filter((other) => other !== utterance));
  utterance.onend = forget;
  utterance.onerror = ({ error }) => {
    if (error === 'interrupted' || error === 'canceled') return;
    forget();
    caption();
  };
  pending.push(utterance);
  speechSynthesis.speak(utterance);
  return () => {
    if (!pending.includes(utterance)) return;
    forget();
    // The browser can only cancel everything, so the others are queued again.
    speechSynthesis.cancel();
    for (const other of pending) speechSynthesis.speak(other);
  };
}

let audio: AudioContext | undefined;

export function softTone(): void {
  audio ??= new AudioContext();
  const now = audio.currentTime;
  const gain = new GainNode(audio, { gain: 0 });
  gain.gain.linearRampToValueAtTime(0.08, now + 0.05);
  gain.gain.linearRampToValueAtTime(0, now + 0.5);
  const tone = new OscillatorNode(audio, { type: 'sine', frequency: 523 });
  tone.connect(gain).connect(audio.destination);
  tone.start(now);
  tone.stop(now + 0.5);
}
