// The interfaces between nodes and the renderer. Without a renderer, as in tests, nodes have no view.

import type { Texture } from './assets/index.ts';
import type { Node } from './node.ts';
import type { Color, Rect } from './values.ts';

/** Flags for what has changed in a node. */
export const Changed = {
  /** Position, scale or angle. */
  place: 1,
  /** Opacity, colour or activity. */
  look: 2,
  /** The children, or the order in which they are drawn. */
  order: 4,
  /** The node's own quads. */
  quads: 8,
  /** Position alone, which is cheaper to update than `place`. */
  spot: 16,
} as const;

/** The renderer's side of one node. It is made when the node's parent is first drawn. */
export interface NodeView {
  changed(what: number): void;
  destroy(): void;
}

/** A textured rectangle or mesh, in the node's coordinates: y up, the anchor point at 0, 0. */
export interface Quad {
  texture: Texture;
  /** The part of the texture, in its pixels, y down. */
  source: Rect;
  target: Rect;
  /**
   * Replaces `target`: x and y of each corner, u and v of each corner (0 to 1), and three indices per triangle. Without
   * indices, each four corners are a rectangle, clockwise. To change a mesh, pass new arrays.
   */
  mesh?: { points: Float32Array; uvs: Float32Array; indices?: Uint32Array };
  /** By default the node's colour. */
  tint?: Color;
  /** 0 to 1, on top of the node's opacity. */
  alpha?: number;
  look?: 'normal' | 'grey' | 'silhouette';
  /** Additive blending. */
  glow?: boolean;
}

export interface TypeStyle {
  /** A list of font families as in CSS. */
  font: string;
  fontSize: number;
  bold: boolean;
}

/** A character with its style, as cached on the glyph pages. */
export interface Letter extends TypeStyle {
  char: string;
  /** Width of its outline, 0 for the character itself. */
  edge: number;
}

/** Characters on one line. */
export interface TextRun extends TypeStyle {
  chars: readonly string[];
  /** Left end of each character, in the node's coordinates. */
  xs: readonly number[];
  /** The middle of the line. */
  y: number;
  /** By default the node's colour. */
  tint?: Color;
  outline?: { color: Color; width: number } | null;
  look?: 'normal' | 'grey';
}

/** What a component draws with. */
export interface Pen {
  quad(quad: Quad): void;
  text(run: TextRun): void;
  /** The component has more to draw, and is called again in the next frame. */
  later(): void;
}

/** A component that draws. `paint` runs when the node is first drawn and after `node.view?.changed(Changed.quads)`. */
export interface Drawn {
  paint(pen: Pen): void;
}

export interface Renderer {
  /** Sets the scene that is drawn. */
  show(scene: Node | null): void;
  /** Prepares the drawing of a tree that is about to be shown. */
  prepare(root: Node): void;
  /** Warms up the graphics card for the lobby, over the next few frames. */
  rehearse(): void;
  /** All characters that have been drawn. */
  letters(): Letter[];
  /** Draws characters before a text needs them. */
  addLetters(letters: readonly Letter[]): void;
  /** The pages with the drawn characters. */
  pages(): HTMLCanvasElement[];
  /** Runs at the end of each frame, except for very busy ones. */
  draw(): void;
}
