// Draws the scene. Only this folder uses the package pixi.js.

import { CLEAR, Container, WebGLRenderer } from 'pixi.js';
import { assets, type Texture } from '../assets/index.ts';
import { BUDGET } from '../budget.ts';
import { Camera } from '../camera.ts';
import type { Node } from '../node.ts';
import { Changed, type Letter, type Renderer } from '../view.ts';
import { shadersToCome } from './looks.ts';
import { View, type Studio } from './node-view.ts';
import { PiecePen } from './pen.ts';
import { sendAhead } from './picture-source.ts';
import type { Pieces } from './pieces.ts';
import { samples } from './rehearsal.ts';
import { TypePages } from './type.ts';

/** How often it checks whether frames are still drawn. */
const CHECK_MS = 100;

export class PageRenderer implements Renderer {
  private readonly pixi = new WebGLRenderer();
  private readonly type = new TypePages();
  private readonly studio: Studio = {
    pen: new PiecePen(this.type),
    changed: [],
    unfinished: [],
    moved: [],
    stale: true,
    editions: 0,
  };
  private readonly stage = new Container();
  private scene: Node | null = null;
  private drawnAt = 0;
  /** When a new screen was last updated. */
  private newAt = 0;
  /** How many views were updated in this frame. */
  private described = 0;
  /** Samples for warming up. Each frame draws one of them. */
  private toTry: Pieces[] = [];
  /** New pictures, uploaded one by one so that a screen with many of them opens smoothly. */
  private readonly toSend: { texture: Texture; sent: () => void }[] = [];

  static async on(canvas: HTMLCanvasElement): Promise<PageRenderer> {
    const renderer = new PageRenderer();
    renderer.stage.isRenderGroup = true;
    const { backgroundColor } = getComputedStyle(document.body);
    await renderer.pixi.init({
      canvas,
      width: canvas.width,
      height: canvas.height,
      antialias: true,
      backgroundAlpha: 1,
      backgroundColor: backgroundColor.startsWith('rgba') ? 0 : backgroundColor,
      skipExtensionImports: true,
    });
    for (const shader of shadersToCome(renderer.pixi.limits.maxBatchableTextures))
      renderer.pixi.shader.bind(shader, true);
    canvas.addEventListener('webglcontextrestored', () => (renderer.studio.stale = true));
    assets.onPicture = (texture) =>
      new Promise((go) => {
        const sent = (): void => {
          clearInterval(watch);
          go();
        };
        const watch = setInterval(() => {
          if (document.hidden || performance.now() - renderer.drawnAt > BUDGET.latePictures) sent();
        }, CHECK_MS);
        renderer.toSend.push({ texture, sent });
      });
    return renderer;
  }

  /** In pixels; `scale` is pixels for each design unit. */
  resize(width: number, height: number, scale: number): void {
    this.pixi.resize(width, height);
    this.stage.scale.set(scale);
    this.studio.stale = true;
    if (scale !== this.type.scale) {
      this.type.scale = scale;
      this.redrawText();
    }
  }

  show(scene: Node | null): void {
    this.scene = scene;
    this.stage.removeChildren();
    this.studio.stale = true;
    if (scene) this.stage.addChild((scene.view as View | null) ?? new View(scene, this.studio));
  }

  prepare(root: Node): void {
    if (!root.view) new View(root, this.studio);
  }

  rehearse(): void {
    this.toTry = samples();
    this.studio.stale = true;
  }

  /** The canvas keeps its picture while nothing changes. */
  draw(): void {
    const now = performance.now();
    this.type.begin(now - this.drawnAt);
    this.drawnAt = now;
    if (this.studio.stale) {
      this.described = 0;
      this.describe();
      const isNew = this.described > BUDGET.newScreenNodes || performance.now() - now > BUDGET.newScreen;
      const isHeld = isNew && now - this.newAt > BUDGET.newScreenEvery;
      if (isNew) this.newAt = now;
      if (!isHeld) this.paint();
    }
    this.sendPictures();
  }

  private sendPictures(): void {
    if (this.toSend.length === 0) return;
    const end = performance.now() + BUDGET.pictures;
    while (this.toSend.length > 0 && performance.now() < end) {
      const { texture, sent } = this.toSend[0]!;
      if (texture.source && sendAhead(texture, (source) => this.pixi.texture.initSource(source))) continue;
      this.toSend.shift();
      sent();
    }
  }

  /** Draws everything at once, for a screenshot. */
  drawNow(): void {
    this.type.patient = false;
    this.describe();
    this.paint();
  }

  private describe(): void {
    this.update();
    if (this.type.full) {
      this.redrawText();
      this.update();
      if (this.type.full) this.type.allowMore();
    }
    this.type.upload();
  }

  private paint(): void {
    // The scene's origin is the lower left corner.
    const { x, y } = Camera.main?.offset ?? { x: 0, y: 0 };
    this.stage.position.set(x * this.stage.scale.x, this.pixi.height - y * this.stage.scale.y);
    const tried = this.toTry.shift();
    if (tried) this.stage.addChild(tried);
    this.pixi.render({ container: this.stage, clear: CLEAR.COLOR_STENCIL });
    if (tried) this.stage.removeChild(tried);
    this.studio.stale = this.studio.changed.length > 0 || this.toTry.length > 0;
    if (this.studio.unfinished.length > 0)
      for (const view of this.studio.unfinished.splice(0)) view.changed(Changed.quads);
  }

  letters(): Letter[] {
    return this.type.letters;
  }

  addLetters(letters: readonly Letter[]): void {
    this.type.add(letters);
  }

  pages(): HTMLCanvasElement[] {
    return this.type.canvases;
  }

  /** Drops these characters. They are drawn again when a text needs them. */
  forgetLetters(chars: ReadonlySet<string>): void {
    this.type.forget(chars);
  }

  /** The next frame draws all characters, however long it takes. */
  hurry(): void {
    this.type.patient = false;
  }

  /** Draws all characters again, after a change of fonts or of the screen's scale. */
  redrawText(): void {
    this.hurry();
    this.type.clear();
    this.studio.editions++;
    (this.scene?.view as View | null | undefined)?.redrawAll();
  }

  private update(): void {
    const end = performance.now() + BUDGET.hiddenViews;
    let later: View[] = [];
    while (this.studio.changed.length > 0) {
      // Views that are made meanwhile are added to the list.
      for (const view of this.studio.changed) {
        if (view.parentRenderGroup || performance.now() < end) {
          view.update();
          this.described++;
        } else later.push(view);
      }
      // A postponed view may be on screen by now, if its parent was attached.
      this.studio.changed = later.filter((view) => view.parentRenderGroup);
      later = later.filter((view) => !view.parentRenderGroup);
    }
    this.studio.changed = later;
    const { moved } = this.studio;
    for (const view of moved) view.move();
    if (moved.length > 0) moved.length = 0;
  }
}
