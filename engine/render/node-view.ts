import type { Node } from '../node.ts';
import { Changed, type Drawn, type NodeView } from '../view.ts';
import type { PiecePen } from './pen.ts';
import { type Piece, tellOfMove } from './piece.ts';
import { Pieces } from './pieces.ts';
import { Stencil } from './stencil.ts';

/** State that all views share: the pen, and the views that have changed since the last frame. */
export interface Studio {
  pen: PiecePen;
  changed: View[];
  /** Some of their characters are drawn in the next frame. */
  unfinished: View[];
  /** Views without children that have only moved. */
  moved: View[];
  /** Whether anything changed. */
  stale: boolean;
  /** How often all text was redrawn. */
  editions: number;
}

const { place, look, order, quads, spot } = Changed;
/** The renderer's `globalDisplayStatus` of a visible object. */
const SHOWN = 7;

/** The renderer's object for a node. */
export class View extends Pieces implements NodeView {
  private todo = 0;
  /** Whether it is in `studio.moved`. */
  private moved = false;
  /** `localTransform` is outdated. */
  private strayed = false;
  /** Whether it is in `studio.changed`. */
  private listed = false;
  private edition: number;
  private stencil: Stencil | null = null;
  /** The alpha of the current colours; -1 when they are outdated. */
  private paintedAlpha = -1;
  /** Whether it shows text. */
  private crisp = false;
  /** The only piece of a node without children, if that is a rectangle. */
  private alone: Piece | null = null;

  constructor(
    readonly node: Node,
    private readonly studio: Studio,
  ) {
    super();
    node.view = this;
    this.edition = studio.editions;
    this.changed(place | look | order | quads);
  }

  changed(what: number): void {
    this.studio.stale = true;
    if (what === spot && this.shift()) return;
    if (what & (place | spot)) {
      this.follow();
      if (this.children.length > 0 || this.renderGroup) tellOfMove(this);
      else if (!this.moved) {
        this.moved = true;
        this.studio.moved.push(this);
      }
      if (what === place || what === spot) return;
    }
    if (what & look) {
      this.alpha = this.node.opacity / 255;
      this.visible = this.node.active;
      this.isRenderGroup = this.node.cameraLayer;
      this.paintedAlpha = -1;
      this.onViewUpdate();
    }
    this.todo |= what & (order | quads);
    if (this.todo === 0 || this.listed) return;
    this.listed = true;
    this.studio.changed.push(this);
  }

  /** Hidden nodes are updated when they are shown. */
  update(): void {
    this.listed = false;
    if (this.destroyed || !this.visible) return;
    const isDrawn = !(this.todo & quads) || this.redraw();
    if (this.todo & order) this.arrange();
    this.todo = 0;
    const [piece] = this.pieces;
    this.alone = piece?.packAsQuad && this.pieces.length === 1 && this.children.length === 0 ? piece : null;
    if (!isDrawn) this.studio.unfinished.push(this);
  }

  /** False if some characters have to wait for the next frame. */
  private redraw(): boolean {
    const { pen } = this.studio;
    pen.begin(this.pieces);
    for (const component of this.node.components) {
      if (component.enabled) (component as Partial<Drawn>).paint?.(pen);
    }
    pen.end();
    this.paintedAlpha = -1;
    this.crisp = this.pieces.some((piece) => piece.crisp);
    if (pen.rebuilt) this.rebuild();
    this.onViewUpdate();
    this.cut();
    return !pen.unfinished;
  }

  private cut(): void {
    const { mask } = this.node;
    if (mask?.enabled) {
      this.stencil ??= this.addChild(new Stencil());
      this.stencil.shape(mask);
      this.setMask({ mask: this.stencil, inverse: mask.inverted });
    } else if (this.stencil) {
      this.mask = null;
      this.stencil.destroy();
      this.stencil = null;
    }
  }

  private arrange(): void {
    const views = this.node.drawOrder.map((child) => (child.view as View | null) ?? new View(child, this.studio));
    for (const old of this.children.slice()) {
      if (old instanceof View && old.node.parent !== this.node) this.removeChild(old);
    }
    for (const view of views) {
      if (view.parent === this) continue;
      view.catchUp();
      this.addChild(view);
    }
    this.children.length = 0;
    if (this.stencil) this.children.push(this.stencil);
    this.children.push(...views);
    this.rebuild();
  }

  private rebuild(): void {
    const group = this.renderGroup ?? this.parentRenderGroup;
    if (group) group.structureDidChange = true;
  }

  /** Redraws the texts if the glyph pages were cleared while the view was detached. */
  catchUp(): void {
    if (this.edition !== this.studio.editions) this.redrawAll();
  }

  /** Redraws the texts of this node and its children. */
  redrawAll(): void {
    this.edition = this.studio.editions;
    this.changed(quads);
    for (const child of this.children) if (child instanceof View) child.redrawAll();
  }

  /** Copies the node's transform. This is where y turns from up to down. */
  private follow(): void {
    const { _cos, _sin, scaleX, scaleY, x, y } = this.node;
    const { localTransform } = this;
    localTransform.a = _cos * scaleX;
    localTransform.b = -_sin * scaleX;
    localTransform.c = _sin * scaleY;
    localTransform.d = _cos * scaleY;
    localTransform.tx = x;
    localTransform.ty = -y;
    this.strayed = false;
  }

  override updateLocalTransform(): void {
    if (this.strayed) this.follow();
  }

  /** Usually a whole tree is destroyed. Then only its topmost view has to be detached. */
  override destroy(): void {
    if (this.renderGroup || this.stencil) super.destroy();
    this.destroyed = true;
    if (this.node.parent?.isValid ?? true) this.removeFromParent();
  }

  /** Moves a node without children directly, which is faster than the renderer's walk through the whole tree. */
  move(): void {
    this.moved = false;
    const { parent, parentRenderGroup: group } = this;
    // New and otherwise changed views are updated by that walk anyway.
    if (!parent || !group || this.didChange) return;
    if (parent.renderGroup) this.relativeGroupTransform.copyFrom(this.localTransform);
    else this.relativeGroupTransform.appendFrom(this.localTransform, parent.relativeGroupTransform);
    if (group.structureDidChange || this.globalDisplayStatus < SHOWN) return;
    if (this.isSettled) for (const piece of this.pieces) piece.follow();
    else group.updateRenderable(this);
  }

  /** Whether its pieces can move without being repainted. */
  private get isSettled(): boolean {
    return !this.crisp && this.groupAlpha === this.paintedAlpha;
  }

  /**
   * The fast path for a node that only changes its position, for the large numbers that do. It writes to the batch at once,
   * while the node is in the processor's cache. False if the view needs a normal update.
   */
  private shift(): boolean {
    const { alone, parent, parentRenderGroup: group } = this;
    if (!alone || !parent || !group || this.didChange || this.moved || this.renderGroup) return false;
    if (group.structureDidChange || this.globalDisplayStatus < SHOWN || !this.isSettled) return false;
    const { x, y } = this.node;
    const { relativeGroupTransform: onGroup } = this;
    if (parent.renderGroup) {
      onGroup.tx = x;
      onGroup.ty = -y;
    } else {
      const { a, b, c, d, tx, ty } = parent.relativeGroupTransform;
      onGroup.tx = a * x - c * y + tx;
      onGroup.ty = b * x - d * y + ty;
    }
    this.strayed = true;
    alone.followAsQuad();
    return true;
  }

  prepare(): void {
    if (this.groupAlpha !== this.paintedAlpha) {
      this.paintedAlpha = this.groupAlpha;
      const alpha = this.renderGroup ? 1 : this.groupAlpha;
      for (const piece of this.pieces) piece.paint(this.node.color, alpha);
    }
    if (this.crisp) this.alignType();
  }

  /** Aligns text to whole pixels, unless it is turned or scaled. */
  private alignType(): void {
    const { a, b, c, d } = this.groupTransform;
    const group = this.renderGroup ?? this.parentRenderGroup;
    const still = a === 1 && b === 0 && c === 0 && d === 1 && !group?.renderGroupParent;
    for (const piece of this.pieces) piece.roundPixels = still && piece.crisp ? 1 : 0;
  }
}
