/** The minimal React page, as a baseline. */
import { createRoot } from 'react-dom/client';

createRoot(document.getElementById('app')!).render(<p data-shown>ready</p>);
