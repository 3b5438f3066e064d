/** Sends the app to the background and back. As on a phone, it is inactive in between. */
import type { LifecycleState } from '@/platform';
import type { OverlayAction } from './overlay';
import type { World } from './world';

const PROMPT_MS = 100;

export function toBackground(world: World): void {
  if (world.lifecycle === 'paused') return;
  if (world.lifecycle === 'resumed') tell(world, 'inactive');
  tell(world, 'paused');
}

export function toForeground(world: World): void {
  world.overlay.hideOther();
  if (world.lifecycle === 'resumed') return;
  tell(world, 'inactive');
  tell(world, 'resumed');
}

/** A system prompt covers the app. As on a phone, its answer is there before the app is reported as back. */
export function showPrompt(world: World): void {
  if (world.lifecycle !== 'resumed') return;
  tell(world, 'inactive');
  setTimeout(() => world.lifecycle === 'inactive' && tell(world, 'resumed'), PROMPT_MS);
}

/** Covers the app with another one until the tester returns or picks an action. */
export function leaveApp(world: World, text: string, actions: OverlayAction[] = []): void {
  toBackground(world);
  const returning = ({ label, run }: OverlayAction) => ({
    label,
    run: () => {
      run();
      toForeground(world);
    },
  });
  world.overlay.showOther(text, [...actions, { label: 'Back to the app', run: () => {} }].map(returning));
}

function tell(world: World, state: LifecycleState): void {
  world.lifecycle = state;
  world.app.emit('platform/lifecycle', state);
}
