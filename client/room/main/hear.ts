import type { XComponent } from '#client/framework/x-component.ts';

/** One answer to several events, whatever they tell, until the component ends. */
export function hear<T extends XComponent>(owner: T, callback: (this: T) => void, ...tags: (keyof HubEvents)[]): void {
  for (const tag of tags) owner.retainer.on(tag, () => callback.call(owner), owner);
}
