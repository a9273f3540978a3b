/** Makes the engine draw on this page. Only this loads the renderer, so that tests start faster. */
export const openPage = async (): Promise<void> => (await import('./browser.ts')).openPage();
