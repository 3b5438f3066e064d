/** Parses route URLs: scheme, authority and path select the page, the query holds its parameters. */

export type RouteParams = Record<string, unknown>;

interface Parts {
  scheme: string;
  /** Authority and path. */
  place: string;
  query: string;
}

/** A bare name such as "lesson_detail" is an authority too, as it is in the completed URL. */
const URI = /^(?:([^:/?#]+):)?(?:\/\/)?([^/?#]*)([^?#]*)(?:\?([^#]*))?/;

function parse(url: string): Parts {
  const [, scheme = '', authority = '', path = '', query = ''] = URI.exec(url.trim())!;
  return { scheme: scheme.toLowerCase(), place: authority.toLowerCase() + path, query };
}

export const UriUtil = {
  completeUrl(scheme: string, url: string): string {
    if (parse(url).scheme) return url;
    return url.startsWith('//') ? `${scheme}:${url}` : `${scheme}://${url}`;
  },

  /** Parses the query; the last value of a repeated key wins, and a "%" that starts no escape stands for itself. */
  sliceUrlParams(url: string | null | undefined): Record<string, string> {
    return Object.fromEntries(new URLSearchParams(parse(url ?? '').query));
  },

  /** Merges the URL's values into the caller's map, mutating it. */
  mergeParams(params: RouteParams | null | undefined, urlParams: Record<string, string>): RouteParams {
    return Object.assign(params ?? {}, urlParams);
  },

  /** The form that names a page in the app, such as "qvschema3024://lesson_detail". */
  getRouteUrl(url: string): string | null {
    const { scheme, place } = parse(url);
    return scheme ? `${scheme}://${place}` : null;
  },

  /** The form that the route table is keyed by, such as "//lesson_detail". */
  getRealRouteUrl(url: string): string {
    return `//${parse(url).place}`;
  },
};
