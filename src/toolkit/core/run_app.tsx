/** Mounts the app in the document. */
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { keepClippedBoxesUnscrolled } from '../layout/clip_fallback';
import { ScreenMedia } from '../screen/media_info';
import '../toolkit.css';

export function runApp(app: ReactNode): void {
  // The element must exist before this call; otherwise the next line throws.
  const page = document.getElementById('app')!;
  // Replaces any classes on the element. `keepQuiet` in the gesture arena suppresses browser
  // defaults only inside `.tk-root`.
  page.className = 'tk-root';
  keepClippedBoxesUnscrolled(page);
  createRoot(page).render(<ScreenMedia>{app}</ScreenMedia>);
}
