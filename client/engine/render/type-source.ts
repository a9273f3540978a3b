// A page of characters in the graphics card's memory. Only its new rows travel there: the whole page would take longer
// than a frame.

import { CanvasSource, ExtensionType, extensions, type GlRenderingContext, type GlTexture } from 'pixi.js';

export class TypeSource extends CanvasSource {
  override uploadMethodId = 'type';
  /** Rows of pixels with characters that the card lacks. */
  fresh = { from: Infinity, to: 0 };
  /** Rows that are in use. */
  used = 0;

  add(y: number, height: number): void {
    this.fresh.from = Math.min(this.fresh.from, y);
    this.fresh.to = Math.max(this.fresh.to, y + height);
    this.used = Math.max(this.used, this.fresh.to);
  }

  /** Sends what is new. */
  flush(): void {
    if (this.fresh.to > 0) this.update();
  }
}

extensions.add({
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'type' },
  id: 'type',
  upload(source: TypeSource, card: GlTexture, gl: GlRenderingContext): void {
    const { width, height, fresh, used } = source;
    const { target, internalFormat, format, type } = card;
    // New, or after a lost context.
    if (card.width !== width) {
      gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
      card.width = width;
      card.height = height;
      fresh.from = 0;
      fresh.to = used;
    }
    if (fresh.to > fresh.from) {
      const rows = source.context2D.getImageData(0, fresh.from, width, fresh.to - fresh.from);
      gl.texSubImage2D(target, 0, 0, fresh.from, format, type, rows);
    }
    source.fresh = { from: Infinity, to: 0 };
  },
});
