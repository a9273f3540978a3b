/** The query string of the page's URL without "?"; empty for hosts without a page. */
const query = (): string => globalThis.location?.search.slice(1) ?? '';

function* pairsOf(text: string): Generator<[key: string, value: string | undefined]> {
  for (const pair of text.split('&')) {
    const at = pair.indexOf('=');
    if (pair) yield at < 0 ? [pair, undefined] : [pair.slice(0, at), pair.slice(at + 1)];
  }
}

/** The value without decoding. @outside */
export function getUrlParam(name: string): string | null {
  for (const [key, value] of pairsOf(query())) if (key === name && value !== undefined) return value;
  return null;
}

/** Decodes %XX and %uXXXX in the values. */
export function getUrlAllParam(): Record<string, string> {
  const all: Record<string, string> = {};
  for (const [key, value] of pairsOf(query())) all[key] = unescape(value ?? '');
  return all;
}

/** Removes parameters from the page's URL once they are used, so that a reload doesn't find them again. */
export function dropUrlParams(...names: string[]): void {
  const kept = [...pairsOf(query())].filter(([key]) => !names.includes(key));
  const rest = kept.map(([key, value]) => (value === undefined ? key : `${key}=${value}`)).join('&');
  // The full URL is needed: a path that starts with two slashes would mean another host.
  globalThis.history?.replaceState(null, '', `${location.href.split(/[?#]/)[0]}${rest && `?${rest}`}`);
}

/** Returns a read-only record without enumerable keys. The first of several values for a key counts. @outside */
export function parseUrlParam(text: string): Readonly<Record<string, string | undefined>> {
  const record = {};
  for (const [key, value] of pairsOf(text))
    if (!Object.hasOwn(record, key)) Object.defineProperty(record, key, { value });
  return record;
}

/** @outside */
export const subPurenessUrl = (address: string): string => address.split('&')[0]!;
