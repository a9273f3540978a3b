import { apc } from '#client/framework/apc.ts';
import type { Family, Message, MessageName } from '#client/protocol/messages.ts';
import { mainSocket } from '../TovrakSocketClient.ts';

/** Push handlers by family and message. */
export type Handlers = { [F in Family]?: { [N in MessageName<F>]?: (data: Message<F, N>) => void } };

export function register(handlers: Handlers): void {
  for (const [family, messages] of Object.entries(handlers)) {
    for (const [name, handle] of Object.entries(messages)) {
      const call = handle as (data: unknown) => void;
      mainSocket.createPcc(family as 'common', name as 'S2C_NOTICE', ({ data }) => call(data));
    }
  }
}

/** The table shows no replay: its events may go out. */
export const isLive = (): boolean => apc.rData.isReplay === 0;
