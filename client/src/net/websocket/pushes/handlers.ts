// Registers push handlers. The bundles of the screens add theirs when their code loads, before the first connection.

import type { Retainer } from '#client/framework/retainer/retainer.ts';
import type { Family, Message, MessageName } from '#protocol/messages.ts';
import { mainSocket } from '../TovrakSocketClient.ts';

/** Push handlers by family and message. */
export type Handlers = { [F in Family]?: { [N in MessageName<F>]?: (data: Message<F, N>) => void } };

const known: Handlers[] = [];

/** Registers handlers, one for each message. A handler updates the models and then emits an event. */
export const handlePushes = (handlers: Handlers): void => void known.push(handlers);

/** Installs all handlers. Call it after the message definitions are loaded, which contain the message numbers. */
export function listen(): void {
  for (const handlers of known) install(handlers);
}

/** Installs handlers for a model, until the model is destroyed. */
export function hearPushes({ retainer }: { retainer: Retainer }, handlers: Handlers): void {
  for (const takeBack of install(handlers)) retainer.atEnd(takeBack);
}

/** Returns a function for each handler that removes it. */
const install = (handlers: Handlers): (() => void)[] =>
  Object.entries(handlers).flatMap(([of, messages]) =>
    Object.entries(messages).map(([message, handle]) => {
      const [family, name] = [of as 'common', message as 'S2C_NOTICE'];
      const hear = ({ data }: { data: unknown }): void => (handle as (data: unknown) => void)(data);
      mainSocket.createPcc(family, name, hear);
      return () => mainSocket.uninstallPcc(family, name, hear);
    }),
  );
