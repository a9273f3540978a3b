import type { Link } from '#protocol/link.ts';

/** Opens a WebSocket. Throws when the address or the subprotocol is none. */
function openWebSocket(url: string, protocols?: string): Link {
  const socket = new WebSocket(url, protocols);
  socket.binaryType = 'arraybuffer';
  const link: Link = {
    send: (frame) => {
      if (socket.readyState === WebSocket.OPEN) socket.send(frame as Uint8Array<ArrayBuffer> | string);
    },
    close: () => socket.close(),
    onOpen: null,
    onMessage: null,
    onClose: null,
  };
  socket.onopen = () => link.onOpen?.();
  socket.onmessage = ({ data }: MessageEvent<string | ArrayBuffer>) =>
    link.onMessage?.(typeof data === 'string' ? data : new Uint8Array(data));
  // Browsers report both, some hosts only an error.
  socket.onclose = socket.onerror = () => {
    socket.onclose = socket.onerror = null;
    link.onClose?.();
  };
  return link;
}

/** How the program reaches its servers. Tests put a link in memory here. */
export const links = { open: openWebSocket };
