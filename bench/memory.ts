import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';

setFlagsFromString('--expose-gc');
const collect = runInNewContext('gc') as () => void;

/** In MB, without what nobody needs any more. */
export function usedMemory(): number {
  collect();
  return process.memoryUsage().heapUsed / 2 ** 20;
}
