import type { XComponent } from '#client/framework/x-component.ts';

/** Calls one listener for several events, without their arguments, until the component ends. */
export function hear<T extends XComponent>(owner: T, callback: (this: T) => void, ...tags: (keyof HubEvents)[]): void {
  for (const tag of tags) owner.retainer.on(tag, () => callback.call(owner), owner);
}
