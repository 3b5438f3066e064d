/**
 * Initialises React in its own chunk, before the app's. React's start-up makes the engine parse the enclosing file a
 * second time, which would be slow if that were the whole app bundle.
 */
import 'react-dom/client';
