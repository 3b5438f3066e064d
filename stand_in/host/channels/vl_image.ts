/** Loads images. The image service's size suffix, from the first "~" on, is ignored. */
import { PlatformError } from '@/platform';
import { served } from '../address';
import type { ChannelMethods, World } from '../world';

export function imageChannel({ switches }: World): ChannelMethods {
  return {
    fetchImage: async ({ url }) => {
      if (switches.network === 'none') throw new PlatformError('network', 'No connection');
      const response = await fetch(served(url.split('~')[0]));
      if (!response.ok) throw new PlatformError(String(response.status), `No picture at ${url}`);
      return { data: new Uint8Array(await response.arrayBuffer()) };
    },
  };
}
