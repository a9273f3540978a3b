const scope = globalThis as unknown as Record<string, unknown>;

export const defineGlobalVar = (name: string, value: unknown): void => void (scope[name] = value);
export const getGlobalVar = (name: string): unknown => scope[name];
/** Despite its name, returns true if the global name is still free. */
export const hasGlobalVar = (name: string): boolean => !(name in scope);
