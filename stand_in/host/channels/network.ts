/** Performs the app's HTTP requests in the browser. */

import { buildSettings } from '@/constants/build_settings';
import { ACCOUNT_HEADER, writeAccount } from '../../contract';
import { served } from '../address';
import type { ChannelMethods, World } from '../world';
import type { Accounts } from './accounts';

/**
 * A status of 0 with an `error_message` means that no complete response arrived: offline, failed
 * or timed out.
 */
interface Reply {
  status_code: number;
  body?: Uint8Array;
  headers?: Record<string, string>;
  error_message?: string;
}

/**
 * `data` depends on the list the part is in: text for string parts, bytes for binary parts, and an
 * address to fetch for file parts.
 */
interface Part {
  key: string;
  fileName: string;
  data: any;
  mimeType: string;
}

export function networkChannel(world: World, accounts: Accounts): ChannelMethods {
  /** A web page may have any address fetched, and no other host may learn who the user is. */
  const isOwnHost = (url: string) => {
    // Hosts are compared whole, including the port, so a subdomain of a listed host does not
    // count. A relative address resolves to the page's own host and does.
    const { releaseApiHost, trustedWebHosts } = buildSettings;
    const own = [releaseApiHost, ...trustedWebHosts, world.switches.serverHost, location.host];
    return own.includes(new URL(url, location.href).host);
  };

  // Failures become replies, so callers need not catch anything. An HTTP error such as 404 is an
  // ordinary reply with its status and body.
  const exchange = async (url: string, request: RequestInit, timeout?: number): Promise<Reply> => {
    if (world.switches.network === 'none') return { status_code: 0, error_message: 'No connection' };
    try {
      const headers = new Headers(request.headers);
      // Has to look at the address before `served` rewrites it: afterwards any `.example` address
      // would have the page's own host and pass the check.
      const account = isOwnHost(url) ? accounts.forServer() : undefined;
      if (account) headers.set(ACCOUNT_HEADER, writeAccount(account));
      // A missing or zero timeout means no limit. The signal also covers reading the body.
      const signal = timeout ? AbortSignal.timeout(timeout) : undefined;
      const response = await fetch(served(url), { ...request, headers, signal });
      return {
        status_code: response.status,
        body: new Uint8Array(await response.arrayBuffer()),
        headers: Object.fromEntries(response.headers),
      };
    } catch (error) {
      return { status_code: 0, error_message: String(error) };
    }
  };

  return {
    send: ({ method, url, headers, body }) => exchange(url, { method, headers, body }),

    // The address must be absolute. A query value replaces one of the same name already in it.
    // Errors before `exchange`, such as an unreadable file, reject the call instead of giving
    // status 0.
    postMultiPart: async ({ url, queryMap, headers, stringParts, binaryParts, fileParts, timeout }) => {
      const address = new URL(url);
      for (const [key, value] of Object.entries(queryMap ?? {})) address.searchParams.set(key, String(value));
      const form = new FormData();
      for (const part of stringParts as Part[]) form.append(part.key, part.data);
      for (const part of binaryParts as Part[]) form.append(part.key, blobOf(part, part.data), part.fileName);
      for (const part of fileParts as Part[]) {
        // Works for the object URLs from `pickPicture`, since fetching ignores the file name after
        // the '#'.
        const file = await (await fetch(part.data)).arrayBuffer();
        form.append(part.key, blobOf(part, file), part.fileName);
      }
      // The browser only adds the multipart boundary if no content type is set.
      const others = Object.entries(headers ?? {}).filter(([name]) => name.toLowerCase() !== 'content-type');
      return exchange(address.href, { method: 'POST', headers: others as [string, string][], body: form }, timeout);
    },
  };
}

function blobOf(part: Part, data: BlobPart): Blob {
  return new Blob([data], { type: part.mimeType });
}
