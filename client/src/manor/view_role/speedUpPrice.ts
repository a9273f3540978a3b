import type { Message } from '#protocol/messages.ts';

type Harvest = Message<'manage_hall_cmd', 'S2C_MANOR_HARVEST_INFO'>;

/** Price in gold bars. The first speed-ups cost the same; later ones rise up to a limit. */
export function speedUpPrice({ accelerateInfo, baseItem, firstFree }: Harvest, count: number): number {
  const [used = 0, flat = 0, rising = 0, percent = 0] = accelerateInfo;
  const base = Number(baseItem[0]?.cnt ?? 0);
  const most = rising > 0 ? rising : Infinity;
  const one = (k: number): number => base + Math.min(most, Math.max(0, k - flat)) * base * (percent / 100);
  const from = used + 1;
  const all = Array.from({ length: count }, (_, i) => one(from + i));
  return all.slice(firstFree === 1 ? 1 : 0).reduce((sum, price) => sum + price, 0);
}
