/** Starts the app in an ordinary browser: installs the stand-in host, then loads the app. */
import './install';
import '@/main';
