/** How a load behaves. The whole record reaches the asset loader, which reads further fields of its own. */
export interface ResOptions {
  /** Further attempts after a failed one; -1 without end. */
  retry?: number | null;
  /** Pause before the next attempt, in ms. */
  retryInterval?: number | null;
  /** Limit for all attempts together, in ms; -1 none. */
  timeout?: number | null;
  /** Adds one reference to each loaded asset. */
  ref?: boolean | null;
  /** Hears of each failed attempt; false ends the attempts. */
  onRetry?: ((error: unknown) => unknown) | null;
  /** Of a bundle: also loads the bundles that it needs. */
  autoLoadDependencies?: boolean | null;
  /** Of a bundle. */
  version?: string | null;
  /** How urgent the download is. */
  preset?: string;
  onFileProgress?: (loaded: number, total: number) => void;
}
