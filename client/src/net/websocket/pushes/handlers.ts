// Who handles which of the game server's pushes. The screens' bundles add theirs while their code loads, which is before
// the first connection.

import type { Family, Message, MessageName } from '#client/protocol/messages.ts';
import { mainSocket } from '../TovrakSocketClient.ts';

/** Push handlers by family and message. */
export type Handlers = { [F in Family]?: { [N in MessageName<F>]?: (data: Message<F, N>) => void } };

const known: Handlers[] = [];

/** Each message has one handler: it changes the models, and then tells the event hub. */
export const handlePushes = (handlers: Handlers): void => void known.push(handlers);

/** Once the messages are loaded, since only then are their numbers known. */
export function listen(): void {
  for (const [family, messages] of known.flatMap((handlers) => Object.entries(handlers))) {
    for (const [name, handle] of Object.entries(messages)) {
      const call = handle as (data: unknown) => void;
      mainSocket.createPcc(family as 'common', name as 'S2C_NOTICE', ({ data }) => call(data));
    }
  }
}
