/** Options of a load. They are also passed on to the asset loader, which reads further fields. */
export interface ResOptions {
  /** Number of retries after a failure; -1: no limit. */
  retry?: number | null;
  /** Pause before a retry, in ms. */
  retryInterval?: number | null;
  /** Timeout for all attempts together, in ms; -1: none. */
  timeout?: number | null;
  /** Adds one reference to each loaded asset. */
  ref?: boolean | null;
  /** Called after each failed attempt. Return false to stop retrying. */
  onRetry?: ((error: unknown) => unknown) | null;
  /** For bundles: also load the bundles that they depend on. */
  autoLoadDependencies?: boolean | null;
  /** For bundles only. */
  version?: string | null;
  /** Name of the download's priority. */
  preset?: string;
  onFileProgress?: (loaded: number, total: number) => void;
}
