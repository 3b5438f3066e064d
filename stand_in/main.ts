/** Starts the app in an ordinary browser: first the host that it talks to, then the app itself. */
import './install';
import '@/main';
