// Pictures in the graphics card's memory. Uploading a large one would take a whole frame, so it is sent in strips.

import {
  BufferImageSource,
  ExtensionType,
  extensions,
  ImageSource,
  type GlRenderingContext,
  type GlTexture,
  type TextureSource,
} from 'pixi.js';
import type { Texture } from '../assets/index.ts';

/** Pixels of a strip. */
const STRIP = 1 << 17;

/** After it was freed, sprites that still use it show nothing. */
class PictureSource extends ImageSource {
  override destroy(): void {
    this.resource = new ImageData(1, 1) as never;
    this.unload();
  }
}

/** Like `PictureSource`, for `ImageData`. */
class PixelSource extends BufferImageSource {
  override uploadMethodId = 'pixels';
  /** Rows that are uploaded. */
  sent = 0;
  /** How many rows the next upload may send. */
  most = Infinity;

  constructor({ data, width, height }: ImageData) {
    super({
      resource: new Uint8Array(data.buffer),
      width,
      height,
      format: 'rgba8unorm',
      alphaMode: 'premultiplied-alpha',
    });
  }

  /** Uploads the next strip. True if there are more. */
  sendOn(begin: (source: TextureSource) => void): boolean {
    this.most = Math.ceil(STRIP / this.width);
    if (this.sent === 0) begin(this);
    else this.update();
    this.most = Infinity;
    return this.sent < this.height;
  }

  override unload(): void {
    this.sent = 0;
    super.unload();
  }

  override destroy(): void {
    this.resource = new Uint8Array(4);
    this.resize(1, 1);
    this.unload();
  }
}

extensions.add({
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'pixels' },
  id: 'pixels',
  upload(source: PixelSource, card: GlTexture, gl: GlRenderingContext): void {
    const { width, height } = source;
    const { target, internalFormat, format, type } = card;
    // New, or after a lost context.
    if (card.width !== width || card.height !== height) {
      gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
      card.width = width;
      card.height = height;
      source.sent = 0;
    }
    const { sent } = source;
    const end = Math.min(height, sent + source.most);
    const rows = (source.resource as Uint8Array).subarray(sent * width * 4, end * width * 4);
    gl.texSubImage2D(target, 0, 0, sent, width, end - sent, format, type, rows);
    source.sent = end;
  },
});

const viewOf = (texture: Texture): TextureSource => {
  const { source } = texture;
  texture.view ??= source instanceof ImageData ? new PixelSource(source) : new PictureSource({ resource: source! });
  return texture.view as TextureSource;
};

/** The source for drawing. It uploads missing strips at once. */
export function sourceOf(texture: Texture): TextureSource {
  const view = viewOf(texture);
  if (view instanceof PixelSource && view.sent > 0 && view.sent < view.height) view.update();
  return view;
}

/** Uploads a picture, or a strip of it. True if there is more. */
export function sendAhead(texture: Texture, send: (source: TextureSource) => void): boolean {
  const view = viewOf(texture);
  if (view instanceof PixelSource) return view.sent < view.height && view.sendOn(send);
  send(view);
  return false;
}
