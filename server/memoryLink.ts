import type { Frame, Link } from '#protocol/link.ts';

/** How a frame gets to the other side: as a separate task, as in a browser, or at once. */
export type Carrier = (deliver: () => void) => void;
export const asTask: Carrier = (deliver) => void setTimeout(deliver, 0);
export const atOnce: Carrier = (deliver) => deliver();

/** A connection in memory, without a network: returns the client's end and the server's end. */
export function memoryLink(carry: Carrier = asTask): [client: Link, server: Link] {
  let open = true;
  const end = (other: () => Link): Link => {
    const link: Link = {
      send: (frame: Frame) => {
        if (open) carry(() => open && other().onMessage?.(frame));
      },
      close() {
        if (!open) return;
        open = false;
        carry(() => {
          link.onClose?.();
          other().onClose?.();
        });
      },
      onOpen: null,
      onMessage: null,
      onClose: null,
    };
    return link;
  };
  const client: Link = end(() => server);
  const server: Link = end(() => client);
  carry(() => open && client.onOpen?.());
  return [client, server];
}
