import { logger } from '#engine/log.ts';

const log = logger('framework');

interface Limiter {
  call(thisArg: object, ...args: unknown[]): unknown;
}
type Method = (...args: any[]) => any;

export type LimitedMethod = (owner: object, name: string, descriptor: PropertyDescriptor) => void;

/** Creates a decorator that limits how often a method runs, separately for each instance. */
export const decorateLimited =
  (kind: string, limiterOf: (method: Method) => Limiter): LimitedMethod =>
  (owner, name, descriptor) => {
    const method = descriptor.value as Method | undefined;
    if (!method) {
      log.error(`@${kind}`, `对象属性${name}的属性描述符没有 value 属性`, owner.constructor);
      return;
    }
    const key = Symbol(`${name}(${kind})`);
    descriptor.value = function (this: Record<symbol, Limiter>, ...args: unknown[]) {
      return (this[key] ??= limiterOf(method)).call(this, ...args);
    };
    descriptor.enumerable = false;
  };
