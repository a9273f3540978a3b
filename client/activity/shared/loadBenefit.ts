import { SpriteFrame, type Texture } from '#engine';
import { contentSite } from '#client/framework/net/http/HttpConfig.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';

/** Loads the picture of a membership benefit, by its name or full address. */
export async function loadBenefit(icon: string, retainer: Retainer): Promise<SpriteFrame | null> {
  const url = `${icon.includes('://') ? icon : `${contentSite}/tovrak/view/viz/icon/${icon}`}.png`;
  const { value } = await retainer.loadRemote<Texture>({ url, ext: '.png' }, { retry: 1 });
  return value ? new SpriteFrame(value) : null;
}
