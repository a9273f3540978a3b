// A page of characters in the graphics card's memory. Only new characters are uploaded, since the whole page would take
// longer than a frame.

import { CanvasSource, ExtensionType, extensions, type GlRenderingContext, type GlTexture } from 'pixi.js';
import type { Rect } from '../values.ts';

export class TypeSource extends CanvasSource {
  override uploadMethodId = 'type';
  /** New areas, with neighbouring characters joined into one rectangle. */
  fresh: Rect[] = [];
  /** Rows that are in use. */
  used = 0;

  add(x: number, y: number, width: number, height: number): void {
    const last = this.fresh.at(-1);
    if (last?.y === y && last.x + last.width === x) {
      last.width += width;
      last.height = Math.max(last.height, height);
    } else this.fresh.push({ x, y, width, height });
    this.used = Math.max(this.used, y + height);
  }

  /** Uploads the new areas. */
  flush(): void {
    if (this.fresh.length > 0) this.update();
  }
}

extensions.add({
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'type' },
  id: 'type',
  upload(source: TypeSource, card: GlTexture, gl: GlRenderingContext): void {
    const { width, height, used } = source;
    const { target, internalFormat, format, type } = card;
    // New, or after a lost context.
    if (card.width !== width) {
      gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
      card.width = width;
      card.height = height;
      source.fresh = used > 0 ? [{ x: 0, y: 0, width, height: used }] : [];
    }
    for (const { x, y, width: across, height: down } of source.fresh)
      gl.texSubImage2D(target, 0, x, y, format, type, source.context2D.getImageData(x, y, across, down));
    source.fresh = [];
  },
});
