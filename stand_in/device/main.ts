/** The phone frame around the app, and the panel of tester controls beside it. */

import type { ControlGroup } from '../host/controls';
import type { StandIn } from '../host/switches';
import { showKeyboardWhileTyping } from './keyboard';
import { Panel } from './panel';

const FRAME_HEIGHT = 860;

/** Every file in `controls/` adds one group to the panel. */
const areas = import.meta.glob<(standIn: StandIn) => ControlGroup>('./controls/*.ts', {
  eager: true,
  import: 'controls',
});

const frame = document.querySelector('iframe')!;
const phone = document.querySelector<HTMLElement>('.phone')!;
const panel = new Panel(document.querySelector('aside')!);

const standIn = (): StandIn | undefined => frame.contentWindow?.standIn;

let started: StandIn | undefined;

/** Runs at every start of the app. `/device.html#//study_partner` then opens that page. */
function onStart(): void {
  const host = standIn();
  if (!host || host === started) return;
  started = host;
  panel.show([...host.controls, ...Object.values(areas).map((controls) => controls(host))]);
  if (location.hash) host.openRoute(location.hash.slice(1));
}

function showNotch(): void {
  phone.classList.toggle('has-notch', Boolean(standIn()?.insets.top));
}

function fitPhone(): void {
  phone.style.setProperty('--fit', String(Math.min(1, innerHeight / FRAME_HEIGHT)));
}

frame.addEventListener('load', onStart);
onStart();
setInterval(showNotch, 250);
showKeyboardWhileTyping(phone, frame);
addEventListener('resize', fitPhone);
fitPhone();
