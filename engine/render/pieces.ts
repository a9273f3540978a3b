import { ExtensionType, extensions, ViewContainer } from 'pixi.js';
import type { BatchableElement, InstructionSet, Renderer, RenderPipe } from 'pixi.js';
import type { Piece } from './piece.ts';

/** A renderer object that consists of pieces for the batcher. */
export abstract class Pieces extends ViewContainer {
  override readonly renderPipeId = 'pieces';
  override readonly batched = true;
  pieces: Piece[] = [];

  constructor() {
    super({});
    this.allowChildren = true;
  }

  /** Brings the pieces up to date before the batcher copies them. */
  abstract prepare(): void;
  protected override updateBounds(): void {}
}

const asElement = (piece: Piece) => piece as unknown as BatchableElement;

/** Hands the pieces of a view to the batcher. */
class PiecePipe implements RenderPipe<Pieces> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'pieces' } as const;

  constructor(private readonly renderer: Renderer) {}

  /** @outside */
  addRenderable(view: Pieces, instructions: InstructionSet): void {
    view.prepare();
    const { batch } = this.renderer.renderPipes;
    for (const piece of view.pieces) {
      piece.transform = view.groupTransform;
      batch.addToBatch(asElement(piece), instructions);
    }
  }

  updateRenderable(view: Pieces): void {
    view.prepare();
    const { pieces } = view;
    for (let i = 0; i < pieces.length; i++) pieces[i]!.copy();
  }

  /** Changes that need new batches ask for them themselves. @outside */
  validateRenderable(): boolean {
    return false;
  }

  /** @outside */
  destroyRenderable(): void {}
  destroy(): void {}
}

extensions.add(PiecePipe);
