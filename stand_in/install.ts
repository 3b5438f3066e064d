/*
 * Importing this module runs the installation, so the import must precede whatever needs the host.
 */
import { installStandInHost } from './host';

installStandInHost();
