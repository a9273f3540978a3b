import type { RemoteRoute } from './res-route.ts';

export const isRemoteRoute = (route: object): route is RemoteRoute => 'url' in route && Boolean(route.url);

export const __resUtils = {
  /** Fills the fields that the caller left empty. The caller's own record is completed and returned. */
  parseOptions<T extends object>(defaults: T, options?: object | null): T {
    const completed = (options ?? {}) as Record<string, unknown>;
    for (const [name, value] of Object.entries(defaults)) completed[name] ??= value;
    return completed as T;
  },
};
