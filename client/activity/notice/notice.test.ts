import { expect, test } from 'vitest';
import { TestLobby } from '#client/hall/testing.ts';

test('shows announcements of the server one after the other, each once', async () => {
  const lobby = await TestLobby.prepare();
  const { server } = lobby.room.net;
  const player = server.player(lobby.room.uid);
  for (const content of ['一', '二', '一']) server.run(() => player.push('common', 'S2C_NOTICE', { content, time: 5 }));
  const shown = (): string[] => lobby.stage.texts().filter((text) => text === '一' || text === '二');
  const seen: string[][] = [];
  for (const seconds of [2, 5, 5]) {
    await lobby.run(seconds);
    seen.push(shown());
  }
  expect(seen).toEqual([['一'], ['二'], []]);
});
