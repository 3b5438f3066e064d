/**
 * Starts React in a file of its own, before the app's. Its first steps have the engine parse the file around them a
 * second time, and that must not be the whole app.
 */
import 'react-dom/client';
