/** The app's entry point. */
import { createRoot } from 'react-dom/client';

createRoot(document.getElementById('app')!).render(<p>你好</p>);
