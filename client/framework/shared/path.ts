export const pathUtils = {
  /** Joins the parts with single slashes. "." and ".." are not resolved. */
  join(...parts: string[]): string {
    const joined = parts.filter(Boolean).join('/');
    return (joined || '.').replace(/\/+/g, '/');
  },

  /** The part after the last slash. */
  basename(path: string): string {
    return path.slice(path.lastIndexOf('/') + 1);
  },
};
