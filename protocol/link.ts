/** Messages are binary frames. Only the customer-service chat sends text. */
export type Frame = Uint8Array | string;

/** A connection between client and server: a WebSocket in the product, plain calls in tests. */
export interface Link {
  /** Sends a frame. Does nothing on a closed connection. */
  send(frame: Frame): void;
  close(): void;
  onOpen: (() => void) | null;
  onMessage: ((frame: Frame) => void) | null;
  /** Called once when the connection has closed, for any reason, or couldn't be opened. */
  onClose: (() => void) | null;
}
