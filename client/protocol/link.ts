/** How client and server reach each other: a WebSocket in the product, memory in tests. */
export interface Link {
  /** Sends one whole frame. Does nothing once the link is closed. */
  send(frame: Uint8Array): void;
  close(): void;
  onOpen: (() => void) | null;
  onMessage: ((frame: Uint8Array) => void) | null;
  /** Called once, whoever closed the link, also when it never opened. */
  onClose: (() => void) | null;
}
