/** Binary frames carry messages; only the customer-service chat sends text. */
export type Frame = Uint8Array | string;

/** How client and server reach each other: a WebSocket in the product, memory in tests. */
export interface Link {
  /** Sends one whole frame. Does nothing once the link is closed. */
  send(frame: Frame): void;
  close(): void;
  onOpen: (() => void) | null;
  onMessage: ((frame: Frame) => void) | null;
  /** Called once, whoever closed the link, also when it never opened. */
  onClose: (() => void) | null;
}
