// Pages of strangers reach this server, too: through the browser of a player who has them open. They come with the wrong
// origin or, when their own name was made to lead to this machine, with the wrong host.

import type { IncomingMessage } from 'node:http';
import { isIP } from 'node:net';
import os from 'node:os';

/** A name with its port. Answers repeat it wherever they name the server: with a long one each would be megabytes. */
const LONGEST_HOST = 100;

function hostOf(address: string): URL | null {
  try {
    return new URL(address);
  } catch {
    return null;
  }
}

/** No page can make a number its name. */
function isOurName(name: string, setting: string): boolean {
  const own = os.hostname().toLowerCase();
  const names = ['localhost', own, `${own}.local`, setting.toLowerCase()];
  return isIP(name.replace(/^\[|\]$/g, '')) > 0 || name.endsWith('.localhost') || names.includes(name);
}

/** Whether the game's own page asks, or a program that is no page. `setting` is the address that the server listens to. */
export function isOwnPage({ headers: { host, origin } }: IncomingMessage, setting: string): boolean {
  if (host === undefined) return origin === undefined;
  const asked = host.length <= LONGEST_HOST ? hostOf(`http://${host}`) : null;
  if (!asked || !isOurName(asked.hostname, setting)) return false;
  return origin === undefined || hostOf(origin)?.host === asked.host;
}
