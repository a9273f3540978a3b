import type { Link } from '#protocol/link.ts';

/** Opens a WebSocket. Throws if the URL or the subprotocol is invalid. */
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
  // Browsers fire both events, some hosts only `onerror`.
  socket.onclose = socket.onerror = () => {
    socket.onclose = socket.onerror = null;
    link.onClose?.();
  };
  return link;
}

/** Opens connections to the servers. Tests replace it with a connection in memory. */
export const links = { open: openWebSocket };
