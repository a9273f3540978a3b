// Makes an asset of a single file. Its ending decides the type.

import { BufferAsset, Font, JsonAsset, TextAsset, Texture, VideoClip, type Asset } from './asset.ts';
import { AudioClip } from './clip.ts';
import type { AssetHost, FileProgress } from './host.ts';

interface Source {
  host: AssetHost;
  address: string;
  progress: FileProgress | undefined;
}

const bytes = ({ host, address, progress }: Source): Promise<ArrayBuffer> => host.read(address, progress);
const text = async (source: Source): Promise<string> => new TextDecoder().decode(await bytes(source));

async function picture({ host, address, progress }: Source): Promise<Asset> {
  const { source, width, height } = await host.picture(address, progress);
  return new Texture(source, width, height);
}

async function font(source: Source): Promise<Asset> {
  const family = source.address.replace(/^.*\/|\.\w+$/g, '');
  if (globalThis.FontFace) document.fonts.add(await new FontFace(family, await bytes(source)).load());
  return new Font(family);
}

async function sound(source: Source): Promise<Asset> {
  const data = await bytes(source);
  if (!globalThis.OfflineAudioContext) return new AudioClip(data);
  const { duration } = await new OfflineAudioContext(1, 1, 44100).decodeAudioData(data.slice(0));
  return new AudioClip(data, { seconds: duration });
}

const READERS: readonly (readonly [endings: string, read: (source: Source) => Promise<Asset>])[] = [
  ['png jpg jpeg bmp gif ico tiff webp image', picture],
  ['json ExportJson', async (source) => new JsonAsset(JSON.parse(await text(source)))],
  ['txt xml vsh fsh atlas tmx tsx fnt', async (source) => new TextAsset(await text(source))],
  ['mp3 ogg wav m4a', sound],
  ['font eot ttf woff woff2 ttc', font],
  ['mp4', async (source) => new VideoClip(await bytes(source))],
  ['webm', async (source) => new VideoClip(await bytes(source), 'video/webm')],
];

export function readFile(host: AssetHost, address: string, ending: string, progress?: FileProgress): Promise<Asset> {
  const source = { host, address, progress };
  const reader = READERS.find(([endings]) => endings.split(' ').includes(ending.replace('.', '')));
  return reader ? reader[1](source) : bytes(source).then((data) => new BufferAsset(data));
}
