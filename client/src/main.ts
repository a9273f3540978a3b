/** Starts the program when the page is open. */
async function boot(): Promise<void> {
  await document.fonts.ready;
}

void boot();
