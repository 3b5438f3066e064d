/** The phone around the app: its frame, and beside it a panel with everything a tester can change. */
import type { StandIn } from '../host/switches';
import { courseControls } from './course_controls';
import { Panel } from './panel';
import { serverControls } from './server_controls';

const FRAME_HEIGHT = 860;

const frame = document.querySelector('iframe')!;
const phone = document.querySelector<HTMLElement>('.phone')!;
const panel = new Panel(document.querySelector('aside')!);

const standIn = (): StandIn | undefined => frame.contentWindow?.standIn;

function showPanel(): void {
  const host = standIn();
  if (host) panel.show([...host.controls, courseControls(() => host.restart()), serverControls]);
}

function showNotch(): void {
  phone.classList.toggle('has-notch', Boolean(standIn()?.insets.top));
}

function fitPhone(): void {
  phone.style.setProperty('--fit', String(Math.min(1, innerHeight / FRAME_HEIGHT)));
}

frame.addEventListener('load', showPanel);
showPanel();
setInterval(showNotch, 250);
addEventListener('resize', fitPhone);
fitPhone();
