// Makes the app's own sounds and the welcome video: npm run generate:clips
//
// Needs ffmpeg and espeak-ng (Debian: apt-get install ffmpeg espeak-ng). The result under public/assets/ is committed.
import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { welcome, welcomeLength, welcomeSpeech } from '../artwork/classroom';
import { draw, openBrowser, openPage } from './drawing';

const assets = join(import.meta.dirname, '../public/assets');
const sampleRate = 44100;
const framesPerSecond = 20;
const scratch = mkdtempSync(join(tmpdir(), 'clips-'));

/**
 * Times are in seconds from the start of the sound, the pitch is in hertz, and a loudness of 1 is
 * full scale.
 */
interface Note {
  at: number;
  pitch: number;
  length: number;
  loudness: number;
}

/** A soft mallet: a sine with two quieter overtones that fades out. */
function melody(notes: Note[], length: number): Buffer {
  // One channel of 16-bit samples, all zero at first. A length of 0.85 gives 37485 of them.
  const samples = new Int16Array(Math.ceil(length * sampleRate));
  for (const note of notes) {
    const begin = Math.floor(note.at * sampleRate);
    // A note that outlasts the buffer is cut off at its end.
    for (let i = 0; i < note.length * sampleRate && begin + i < samples.length; i++) {
      const time = i / sampleRate;
      const turn = 2 * Math.PI * note.pitch * time;
      // The overtones, at two and four times the pitch, die away faster than the base tone, so
      // only the start sounds bright.
      const tone =
        Math.sin(turn) +
        0.28 * Math.sin(2 * turn) * Math.exp(-time * 9) +
        0.12 * Math.sin(4 * turn) * Math.exp(-time * 16);
      // Rises over 4 ms, decays to e^-5 of its level by the end of the note, and is pulled to zero
      // over the last 20 ms. Without the two ramps, notes would start and stop with a click.
      const shape =
        Math.min(1, time / 0.004) * Math.exp((-time * 5) / note.length) * Math.min(1, (note.length - time) / 0.02);
      // Overlapping notes add up. The sum is clamped because an Int16Array wraps around: 32768
      // would become -32768.
      samples[begin + i] = Math.max(-32767, Math.min(32767, samples[begin + i] + tone * shape * note.loudness * 32767));
    }
  }
  return Buffer.from(samples.buffer);
}

/**
 * Blocks until ffmpeg is done and throws if it fails, so later steps can rely on its output.
 */
function ffmpeg(...options: string[]) {
  execFileSync('ffmpeg', ['-y', '-loglevel', 'error', ...options]);
}

/**
 * Raw samples have no header, so these options must stand before the `-i` of the file that they
 * describe.
 */
const rawSound = ['-f', 's16le', '-ar', String(sampleRate), '-ac', '1'];

function sound(name: string, notes: Note[], length: number) {
  const raw = join(scratch, `${name}.raw`);
  writeFileSync(raw, melody(notes, length));
  ffmpeg(...rawSound, '-i', raw, '-b:a', '64k', '-bitexact', join(assets, `audio/${name}.mp3`));
}

async function welcomeVideo() {
  const browser = await openBrowser();
  const page = await openPage(browser, 1.92);
  // Frame 30 shows the scene at 1.5 seconds. The names count from 0000 without gaps, as the `%04d`
  // pattern below expects.
  for (let frame = 0; frame < welcomeLength * framesPerSecond; frame++) {
    writeFileSync(
      join(scratch, `${String(frame).padStart(4, '0')}.png`),
      await draw(page, welcome(frame / framesPerSecond)),
    );
  }
  await browser.close();
  // Notes start 0.48 seconds apart but last 0.9, so each rings into the next. The last one ends at
  // 8.1 seconds.
  const tune = [523, 659, 784, 659, 587, 698, 880, 698, 523, 659, 784, 1047, 988, 784, 659, 523];
  writeFileSync(
    join(scratch, 'tune.raw'),
    melody(
      tune.map((pitch, i) => ({ at: i * 0.48, pitch, length: 0.9, loudness: 0.07 })),
      welcomeLength,
    ),
  );
  const voices = welcomeSpeech.map(({ says, board }, i) => {
    const file = join(scratch, `voice${i}.wav`);
    const line = i === 1 ? `${says}, ${board}.` : says;
    execFileSync('espeak-ng', ['-v', 'en-us+f3', '-p', '72', '-s', '145', '-w', file, line]);
    return file;
  });
  // Inputs 0 and 1 are the frames and the tune, so voice 0 is input 2. `adelay` takes
  // milliseconds: a `from` of 1.5 becomes 1500.
  const delayed = welcomeSpeech.map(({ from }, i) => `[${i + 2}]adelay=${from * 1000}:all=1,volume=1.6[v${i}]`);
  // The tune comes first, so its length, `welcomeLength`, sets that of the mix. Without
  // `normalize=0`, amix would turn every input down.
  const mix = `${delayed.join(';')};[1]${voices.map((_, i) => `[v${i}]`).join('')}amix=inputs=${voices.length + 1}:duration=first:normalize=0[sound]`;
  ffmpeg(
    ...['-framerate', String(framesPerSecond), '-i', join(scratch, '%04d.png')],
    ...[...rawSound, '-i', join(scratch, 'tune.raw')],
    ...voices.flatMap((file) => ['-i', file]),
    ...['-filter_complex', mix, '-map', '0:v', '-map', '[sound]'],
    // Players assume BT.709 at this size; with ffmpeg's default matrix the video is darker than its cover picture.
    ...['-vf', 'scale=720:-2:out_color_matrix=bt709', '-colorspace', 'bt709'],
    ...['-color_primaries', 'bt709', '-color_trc', 'iec61966-2-1'],
    ...['-g', String(framesPerSecond), '-c:v', 'libx264', '-preset', 'slow', '-crf', '27', '-pix_fmt', 'yuv420p'],
    ...['-c:a', 'aac', '-b:a', '64k', '-movflags', '+faststart', join(assets, 'video/oral_video.mp4')],
  );
}

mkdirSync(join(assets, 'audio'), { recursive: true });
sound(
  'learn_correct',
  [
    { at: 0, pitch: 784, length: 0.3, loudness: 0.4 },
    { at: 0.1, pitch: 988, length: 0.3, loudness: 0.4 },
    { at: 0.2, pitch: 1319, length: 0.6, loudness: 0.45 },
  ],
  0.85,
);
sound(
  'learn_wrong',
  [
    { at: 0, pitch: 330, length: 0.28, loudness: 0.5 },
    { at: 0.17, pitch: 262, length: 0.5, loudness: 0.5 },
  ],
  0.7,
);
await welcomeVideo();
rmSync(scratch, { recursive: true });
