// Accepts requests only from the game's own page. Other websites can reach this server through a player's browser: with a
// foreign origin or, if their domain resolves to this machine (DNS rebinding), with a foreign host.

import type { IncomingMessage } from 'node:http';
import { isIP } from 'node:net';
import os from 'node:os';

/** In characters, with the port. Responses repeat the host name for every address, so a long one would make them huge. */
const MAX_HOST_LENGTH = 100;

function hostOf(address: string): URL | null {
  try {
    return new URL(address);
  } catch {
    return null;
  }
}

/** An IP address is safe: no website can pose as one. */
function isOurName(name: string, setting: string): boolean {
  const own = os.hostname().toLowerCase();
  const names = ['localhost', own, `${own}.local`, setting.toLowerCase()];
  return isIP(name.replace(/^\[|\]$/g, '')) > 0 || name.endsWith('.localhost') || names.includes(name);
}

/**
 * Whether the request comes from the game's own page or from a program that is not a browser. `setting` is the address that
 * the server listens on.
 */
export function isOwnPage({ headers: { host, origin } }: IncomingMessage, setting: string): boolean {
  if (host === undefined) return origin === undefined;
  const asked = host.length <= MAX_HOST_LENGTH ? hostOf(`http://${host}`) : null;
  if (!asked || !isOurName(asked.hostname, setting)) return false;
  return origin === undefined || hostOf(origin)?.host === asked.host;
}
