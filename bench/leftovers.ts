// Measures the memory left over from a thousand panels of 200 nodes that were created and destroyed.

import { openModule } from '../e2e/modules.ts';

const PANELS = 1000;
/** Panels until code, pools and glyph pages have reached their final size. */
const WARM_UP_PANELS = 500;
const KINDS = ['nodes', 'listeners'];

const { page, errors, close } = await openModule('bench/panels.tsx', { width: 200, height: 120 });
try {
  await page.waitForFunction('window.makePanels', undefined, { timeout: 60_000 });
  const devtools = await page.context().newCDPSession(page);
  const make = async (count: number): Promise<Record<string, number>> => {
    await page.evaluate(`makePanels(${count})`);
    const found: Record<string, number> = { textures: (await page.evaluate('textures()')) as number };
    for (const kind of KINDS) {
      const { result } = await devtools.send('Runtime.evaluate', { expression: `kinds.${kind}` });
      const { objects } = await devtools.send('Runtime.queryObjects', { prototypeObjectId: result.objectId! });
      found[kind] = Number(/\d+/.exec(objects.description!)![0]);
      await devtools.send('Runtime.releaseObject', { objectId: objects.objectId! });
    }
    await devtools.send('HeapProfiler.collectGarbage');
    found['KB of memory'] = (await devtools.send('Runtime.getHeapUsage')).usedSize / 1000;
    return found;
  };
  const before = await make(WARM_UP_PANELS);
  const after = await make(PANELS);
  for (const [name, count] of Object.entries(after))
    console.log(`left of ${PANELS} panels, ${name}: ${Math.round(count - before[name]!)}`);
} finally {
  for (const error of errors) console.error(error);
  await close();
}
