// Plays a hand, opens the farm and plays a video in Firefox and WebKit. Skipped if the browser isn't installed.

import { mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { playHand } from './hand.ts';
import { CRASH, openFirefox, openWebkit } from './otherBrowsers.ts';
import { openSite } from './site.ts';
import { Visitor } from './visitor.ts';

/** Copies the built client with a script that collects errors, since not every browser driver reports them. */
function noteComplaints(): string {
  const folder = mkdtempSync(path.join(tmpdir(), 'browsers-'));
  for (const name of readdirSync('dist/client')) {
    if (!name.startsWith('index.html')) symlinkSync(path.resolve('dist/client', name), path.join(folder, name));
  }
  const note = `<script>
    globalThis.complaints = [];
    addEventListener('error', ({ message }) => complaints.push(message));
    addEventListener('unhandledrejection', ({ reason }) => complaints.push(String(reason)));
    console.error = (...words) => complaints.push(words.join(' '));
  </script>`;
  writeFileSync(
    path.join(folder, 'index.html'),
    readFileSync('dist/client/index.html', 'utf8').replace('<head>', `<head>${note}`),
  );
  return folder;
}

// Without a graphics card, WebKit sometimes crashes on a busy machine.
const retry = { count: 2, condition: CRASH };

test.for([
  ['Firefox', 'firefox-esr xvfb', openFirefox],
  ['WebKit', 'epiphany-browser webkit2gtk-driver xvfb', openWebkit],
] as const)(
  'plays a hand and opens the farm in %s',
  { timeout: 600_000, retry },
  async ([name, packages, open], { skip }) => {
    const opened = await open();
    if (!opened) {
      console.log(`${name} is not tested: it is not installed (Debian: apt install ${packages}).`);
      return skip();
    }
    const files = noteComplaints();
    const site = await openSite({}, 0, files);
    try {
      const visitor = new Visitor(opened.page, site.url);
      await visitor.enter();
      await visitor.reachLobby();
      // The butler's guide may appear late on a slow machine. Close it first, since its button looks like the end of a hand.
      await visitor.tap('跳过');
      await visitor.tap('快速开始');
      await playHand(visitor);
      await visitor.tap('btn_quitRoom');
      await visitor.reachLobby();
      site.server.run(() => (site.server.playersOnline.at(-1)!.data('tasks').main = 1));
      await opened.page.evaluate('void apc.moduleDispatcher.toManor()');
      await visitor.sees('这就是你的庄园');
      await opened.page.evaluate('void apc.ui.waitsOpen(apc.NoviceVideoGuideDialog, { videoID: 1 })');
      await opened.page.waitForFunction('apc.ui.getDialogs().at(-1).video_guide?.time > 1', null, { timeout: 60_000 });
      expect(await opened.page.evaluate('complaints')).toEqual([]);
    } finally {
      await opened.close();
      site.close();
      rmSync(files, { recursive: true });
    }
  },
);
