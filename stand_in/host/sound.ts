/** The stand-in device's speaker: speech synthesis and a soft tone. Silent where audio is unavailable. */
const CHINESE = /\p{Script=Han}/u;

export function speak(text: string, rate: number): void {
  const utterance = new SpeechSynthesisUtterance(text);
  utterance.lang = CHINESE.test(text) ? 'zh-CN' : 'en-US';
  utterance.rate = rate;
  speechSynthesis.speak(utterance);
}

export function stopSpeaking(): void {
  speechSynthesis.cancel();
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
