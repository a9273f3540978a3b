/** The query part of the page's address, without its question mark; a host without a page has none. */
const query = (): string => globalThis.location?.search.slice(1) ?? '';

function* pairsOf(text: string): Generator<[key: string, value: string | undefined]> {
  for (const pair of text.split('&')) {
    const at = pair.indexOf('=');
    if (pair) yield at < 0 ? [pair, undefined] : [pair.slice(0, at), pair.slice(at + 1)];
  }
}

/** The raw value, up to the next "&". @outside */
export function getUrlParam(name: string): string | null {
  for (const [key, value] of pairsOf(query())) if (key === name && value !== undefined) return value;
  return null;
}

/** Values are decoded as %XX and %uXXXX. */
export function getUrlAllParam(): Record<string, string> {
  const all: Record<string, string> = {};
  for (const [key, value] of pairsOf(query())) all[key] = unescape(value ?? '');
  return all;
}

/** Takes out of the page's address what has been used up: a reload does not find it again. */
export function dropUrlParams(...names: string[]): void {
  const kept = [...pairsOf(query())].filter(([key]) => !names.includes(key));
  const rest = kept.map(([key, value]) => (value === undefined ? key : `${key}=${value}`)).join('&');
  // A path alone that begins with two slashes would name another host.
  globalThis.history?.replaceState(null, '', `${location.href.split(/[?#]/)[0]}${rest && `?${rest}`}`);
}

/** A record that can be read but neither changed nor listed. Of a repeated key the first value counts. @outside */
export function parseUrlParam(text: string): Readonly<Record<string, string | undefined>> {
  const record = {};
  for (const [key, value] of pairsOf(text))
    if (!Object.hasOwn(record, key)) Object.defineProperty(record, key, { value });
  return record;
}

/** @outside */
export const subPurenessUrl = (address: string): string => address.split('&')[0]!;
