// Who handles which of the game server's pushes. The screens' bundles add theirs while their code loads, which is before
// the first connection.

import type { Retainer } from '#client/framework/retainer/retainer.ts';
import type { Family, Message, MessageName } from '#protocol/messages.ts';
import { mainSocket } from '../TovrakSocketClient.ts';

/** Push handlers by family and message. */
export type Handlers = { [F in Family]?: { [N in MessageName<F>]?: (data: Message<F, N>) => void } };

const known: Handlers[] = [];

/** Each message has one handler: it changes the models, and then tells the event hub. */
export const handlePushes = (handlers: Handlers): void => void known.push(handlers);

/** Once the messages are loaded, since only then are their numbers known. */
export function listen(): void {
  for (const handlers of known) install(handlers);
}

/** For a model that begins after the start and may end: it hears them until then. */
export function hearPushes({ retainer }: { retainer: Retainer }, handlers: Handlers): void {
  for (const takeBack of install(handlers)) retainer.atEnd(takeBack);
}

/** Gives the way to take back each. */
const install = (handlers: Handlers): (() => void)[] =>
  Object.entries(handlers).flatMap(([of, messages]) =>
    Object.entries(messages).map(([message, handle]) => {
      const [family, name] = [of as 'common', message as 'S2C_NOTICE'];
      const hear = ({ data }: { data: unknown }): void => (handle as (data: unknown) => void)(data);
      mainSocket.createPcc(family, name, hear);
      return () => mainSocket.uninstallPcc(family, name, hear);
    }),
  );
