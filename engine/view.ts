// What a node and whoever draws it know of each other. Without a renderer, as in tests, no node has a view.

import type { Texture } from './assets/index.ts';
import type { Node } from './node.ts';
import type { Color, Rect } from './values.ts';

/** What changed since the view was last told. Several may come in one number. */
export const Changed = {
  /** Position, scale or angle. */
  place: 1,
  /** Opacity, colour or activity. */
  look: 2,
  /** The children, or the order in which they are drawn. */
  order: 4,
  /** The node's own quads. */
  quads: 8,
  /** Position alone: of crowds that move there is less to count. */
  spot: 16,
} as const;

/** The renderer's side of one node. It is made when the node's parent is first drawn. */
export interface NodeView {
  changed(what: number): void;
  destroy(): void;
}

/** A piece of a node's own picture, in the node's space: y up, the anchor point at 0, 0. */
export interface Quad {
  texture: Texture;
  /** The piece of the texture, in its pixels, y down. */
  source: Rect;
  /** Where it stands. */
  target: Rect;
  /**
   * Instead of the one rectangle: x and y of each corner, u and v of each corner (0 to 1), and three indices a triangle.
   * Without indices every four corners are a rectangle, clockwise. The same arrays again mean the same corners.
   */
  mesh?: { points: Float32Array; uvs: Float32Array; indices?: Uint32Array };
  /** By default the node's colour. */
  tint?: Color;
  /** 0 to 1, on top of the node's opacity. */
  alpha?: number;
  look?: 'normal' | 'grey' | 'silhouette';
  /** Adds its light to what is below. */
  glow?: boolean;
}

/** How the characters of a piece of text look. */
export interface TypeStyle {
  /** A list of font families as in a style sheet. */
  font: string;
  fontSize: number;
  bold: boolean;
}

/** A character as it stands on the pages of type. */
export interface Letter extends TypeStyle {
  char: string;
  /** Width of its outline, 0 for the character itself. */
  edge: number;
}

/** Characters on one line. */
export interface TextRun extends TypeStyle {
  chars: readonly string[];
  /** Left end of each character, in the node's space. */
  xs: readonly number[];
  /** The middle of the line: the height of the type stands half above, half below. */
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
  /** The component goes on in the next frame. */
  later(): void;
}

/**
 * A component with a picture of its own has this method. The view calls it when the node is first drawn and after
 * `node.view?.changed(Changed.quads)`, never in tests.
 */
export interface Drawn {
  paint(pen: Pen): void;
}

export interface Renderer {
  /** The scene that is drawn; views of all its nodes follow from it. */
  show(scene: Node | null): void;
  /** The next frame draws this tree as far as it can, though it stands nowhere yet: it is then shown with less work. */
  prepare(root: Node): void;
  /** Makes the graphics card ready for what the lobby draws, in the next few frames. */
  rehearse(): void;
  /** All that have been drawn. */
  letters(): Letter[];
  /** Draws them before a text asks for them. */
  addLetters(letters: readonly Letter[]): void;
  /** What they stand on. */
  pages(): HTMLCanvasElement[];
  /** Called at the end of a frame, but for one in which much has begun. */
  draw(): void;
}
