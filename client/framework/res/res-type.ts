import { type Asset, AudioClip, BufferAsset, type Class, Font, JsonAsset, TextAsset, Texture } from '#engine';

const kinds: readonly (readonly [Class<Asset>, string])[] = [
  [Texture, '.png .jpg .bmp .jpeg .gif .ico .tiff .webp .image .pvr .pkm'],
  [TextAsset, '.txt .xml .vsh .fsh .atlas .tmx .tsx .fnt'],
  [JsonAsset, '.json .ExportJson'],
  [BufferAsset, '.binary .bin .dbbin .skel'],
  [Font, '.font .eot .ttf .woff .svg .ttc'],
  [AudioClip, '.mp3 .ogg .wav .m4a'],
];

/** Asset type of a remote file, by its extension. */
export const remoteAssetMap: Readonly<Record<string, Class<Asset>>> = Object.fromEntries(
  kinds.flatMap(([kind, extensions]) => extensions.split(' ').map((extension) => [extension, kind])),
);
