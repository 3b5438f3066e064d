// The teacher in front of the blackboard: the welcome video.
import { cloud } from './general';
import { colour } from './palette';
import { robot } from './robot';
import { at, circle, gradient, line, path, picture, rect, star, text } from './svg';

const { white, amber, amberLight, red, blue } = colour;

/** A classroom under the open sky with the teacher in it, as high as a phone's screen. */
function classroom(teacher: string, board: string) {
  return picture(
    375,
    812,
    rect(0, 0, 375, 812, gradient('8FE9FF', 'E9FFF6')),
    // On the left: the page's countdown takes the top right corner.
    circle(52, 124, 34, '#FFE9A8'),
    cloud(80, 150, 1.2),
    cloud(292, 182, 0.9),
    cloud(196, 112, 0.7, '#FFFFFFB0'),
    path('M0 470Q90 400 200 452T375 420V812H0Z', gradient('8BEBC4', '3ED9A0')),
    path('M0 560Q120 490 240 540T375 520V812H0Z', gradient('3ED9A0', '00B87A')),
    // Dark, so that the page's green button stands out.
    path('M0 622Q110 596 220 618T375 606V812H0Z', gradient('0A8F68', '06523F')),
    at(188, 292, rect(-124, -88, 248, 160, '#B98A5E', 12) + rect(-114, -78, 228, 140, '#1D5B4F', 6) + board),
    line('M90 364L68 482M286 364L308 482', '#946A43', 8),
    at(188, 446, teacher, 1.5),
    at(56, 590, rect(-30, -16, 60, 17, blue, 4) + rect(-25, -31, 50, 15, red, 4) + rect(-30, -45, 48, 14, amber, 4)),
    at(326, 584, rect(-2, -50, 4, 52, '#946A43', 2) + circle(0, -60, 22, '#12B886') + circle(-6, -66, 12, '#4FDBA9')),
  );
}

const chalk = (first: string, second: string) =>
  text(first, 0, -24, 30, white, { weight: 700 }) +
  text(second, 0, 12, 17, '#B9F5DD', { weight: 600 }) +
  star(-88, 34, 7, amberLight) +
  star(90, -52, 6, '#FFB7AD');

/** What the teacher says in the welcome video, and when, in seconds. */
export const welcomeSpeech = [
  { from: 0.5, to: 1.5, says: 'Hello!', board: 'Nice to meet you' },
  { from: 2, to: 4.4, says: 'I am Marlo', board: 'your English teacher' },
  { from: 5, to: 7.2, says: 'Let’s go!', board: 'Speak a little every day' },
];
export const welcomeLength = 8;

/** Returns the welcome video's frame at a given time. */
export function welcome(second: number) {
  const speech = welcomeSpeech.findLast(({ from }) => second >= from - 0.2) ?? welcomeSpeech[0];
  const isSpeaking = second >= speech.from && second < speech.to;
  const isMouthOpen = isSpeaking ? Math.floor(second * 7) % 2 === 0 : true;
  const sway = Math.sin((second / welcomeLength) * Math.PI * 8);
  const teacher = robot({
    arms: Math.sin(second * 9) > 0.2 && isSpeaking ? 'up' : 'wave',
    eyes: isMouthOpen ? 'happy' : 'open',
    glasses: true,
  });
  return classroom(at(0, -Math.abs(sway) * 3, teacher, 1, sway * 2.5), chalk(speech.says, speech.board));
}
