/** The least that React can show. */
import { createRoot } from 'react-dom/client';

createRoot(document.getElementById('app')!).render(<p data-shown>ready</p>);
