export const pathUtils = {
  /** The parts with one slash between them. No "." or ".." is resolved. */
  join(...parts: string[]): string {
    const joined = parts.filter(Boolean).join('/');
    return (joined || '.').replace(/\/+/g, '/');
  },

  /** What follows the last slash. */
  basename(path: string): string {
    return path.slice(path.lastIndexOf('/') + 1);
  },
};
