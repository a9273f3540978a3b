import type { RemoteRoute } from './res-route.ts';

export const isRemoteRoute = (route: object): route is RemoteRoute => 'url' in route && Boolean(route.url);

export const __resUtils = {
  /** Fills empty fields with the defaults. Changes and returns the record of the caller. */
  parseOptions<T extends object>(defaults: T, options?: object | null): T {
    const completed = (options ?? {}) as Record<string, unknown>;
    for (const [name, value] of Object.entries(defaults)) completed[name] ??= value;
    return completed as T;
  },
};
