import { buildSettings } from '@/constants/build_settings';

/** The test environment serves its web pages from its API host, over plain HTTP. */
export const TEST_WEB_ORIGIN = `http://${buildSettings.testApiHost}`;
export const RELEASE_WEB_ORIGIN = `https://${buildSettings.releaseWebHost}`;
