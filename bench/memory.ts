import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';

setFlagsFromString('--expose-gc');
const collect = runInNewContext('gc') as () => void;

/** In MB, after garbage collection. */
export function usedMemory(): number {
  collect();
  return process.memoryUsage().heapUsed / 2 ** 20;
}
