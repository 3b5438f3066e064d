/** The pictures of the sample pop-ups. */
import { at, circle, faded, line, type Pictures, picture, rect, star, text } from '../../../artwork/svg';
import { figure } from './people';

export const posters: Pictures = {
  // The app only has an invisible tap area in the top right corner, so the picture draws the close mark.
  'study-group': picture(
    750,
    375,
    rect(0, 0, 750, 375, '#12c98d'),
    faded(0.15, circle(120, 340, 220, '#fff'), circle(640, 400, 160, '#fff')),
    at(130, 50, figure('Mia'), 0.82),
    at(370, 50, figure('Tom'), 0.82),
    line('M683 35l32 32M715 35l-32 32', '#fff', 5),
  ),
  'camp-poster': picture(
    600,
    720,
    rect(0, 0, 600, 720, '#ffb443', 32),
    faded(0.2, circle(300, 470, 220, '#fff')),
    star(80, 250, 26, '#fff'),
    star(520, 300, 18, '#fff'),
    text('7 天口语训练营', 300, 130, 60, '#fff'),
    at(150, 190, figure('Emma')),
    rect(110, 570, 380, 92, '#fff', 46),
    text('立即报名', 300, 630, 38, '#e07b00'),
  ),
};
