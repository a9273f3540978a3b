/** Makes the scene layer draw on this page. The renderer is loaded only here, so that tests don't wait for it. */
export const openPage = async (): Promise<void> => (await import('./browser.ts')).openPage();
