import { type Element, type Node, type SpriteFrame, Widget } from '#engine';
import { DESIGN, view } from '#client/framework/view/View.ts';
import type { AssetRoute } from '../framework/res/res-route.ts';
import { RatioType } from '../framework/view/view-adapters/PortraitAdapter.ts';
import { XComponent } from '../framework/x-component.ts';
import type { Children, Place } from './place.ts';
import { Picture } from './surfaces.tsx';

/** Base class of components that react to a change of the window's size. */
abstract class Fitted extends XComponent {
  override onLoad(): void {
    this.retainer.on(view.adapter.event.ON_RESIZED, this.fit, this);
    this.fit();
  }

  abstract fit(): void;
}

/** Scales its node so that it covers the window. The excess lies beyond the edges. */
export class Cover extends Fitted {
  /** Extra size beyond every edge, for pictures that shake. */
  beyond = 0;

  override fit(): void {
    const { width, height } = view.win_size;
    const more = 2 * this.beyond;
    this.node.scale = Math.max((width + more) / this.node.width, (height + more) / this.node.height);
  }
}

/** Space for rounded corners on long screens that report no safe area. */
const CORNER = 50;

/** Parts keep this much less distance from the host's menu button than from the window's edge. */
const SPARE = 16;

/** How far parts at the upper right move down, below the host's menu button. */
export const dropBelowMenu = (): number => Math.max(0, view.menuCorner.height - SPARE);

/**
 * Keeps its node at the left or right edge, and on long screens away from the rounded corners. At the upper right it moves
 * below the host's menu button.
 */
export class OffCorner extends Fitted {
  /** Moves to the left of the menu button, not below it. */
  isBeside = false;
  private margin?: number;
  private top?: number;

  override fit(): void {
    const widget = this.node.widget!;
    const side = widget.left === undefined ? 'right' : 'left';
    this.margin ??= widget[side] ?? 0;
    const isLong = view.ratio_type === RatioType.x18_9;
    widget[side] = this.margin + (isLong ? view.insets[side] || CORNER : 0);
    if (side === 'right' && widget.top !== undefined) this.leaveToMenu(widget);
    widget.updateAlignment();
  }

  private leaveToMenu(widget: Widget): void {
    this.top ??= widget.top!;
    if (this.isBeside) widget.right = Math.max(widget.right!, view.menuCorner.width);
    else widget.top = this.top + dropBelowMenu();
  }
}

/**
 * Ends a row along the whole upper edge at the host's menu button. If less than the design's width is left, the row is
 * smaller.
 */
export class BesideMenu extends Fitted {
  override fit(): void {
    const widget = this.node.widget!;
    widget.right = Math.max(0, view.menuCorner.width - SPARE);
    this.node.scale = Math.min(1, (view.win_size.width - widget.right) / DESIGN.width);
    widget.updateAlignment();
  }
}

/** Moves the close button of a large dialog down if the host's menu button would cover it. */
export class BelowMenu extends Fitted {
  private drop = 0;

  override fit(): void {
    const { node } = this;
    const window = view.win_size;
    const { width, height } = view.menuCorner;
    // The dialog grows while it opens, so its scale doesn't count.
    let [right, top] = [node.width / 2, node.height / 2 + this.drop];
    for (let each: Node | null = node; each; each = each.parent) [right, top] = [right + each.x, top + each.y];
    const drop = right > window.width - width ? Math.max(0, top - window.height + height) : 0;
    node.y += this.drop - drop;
    this.drop = drop;
  }
}

/** Fits its node to the safe area, without notches and rounded corners. */
class SafeArea extends Fitted {
  override fit(): void {
    const { width, height } = view.win_size;
    const { left, right, top, bottom } = view.insets;
    this.node.setSize(width - left - right, height - top - bottom);
    this.node.setPosition((left - right) / 2, (bottom - top) / 2);
  }
}

/** A picture that covers the whole window. */
export const Backdrop = ({ name = 'nd_backdrop', src }: { name?: string; src: AssetRoute<SpriteFrame> }): Element => (
  <Picture name={name} src={src} w={1334} h={750}>
    <Cover />
  </Picture>
);

export interface ScreenProps {
  /** Covers the whole window. */
  backdrop?: AssetRoute<SpriteFrame>;
  /** Content in the middle, and `Edge`s. */
  children?: Children;
}

/** The content of a full screen: background, and a node for the safe area. */
export const Screen = ({ backdrop, children }: ScreenProps): Element => (
  <>
    <Widget left={0} right={0} top={0} bottom={0} />
    {backdrop && <Backdrop src={backdrop} />}
    <node name="nd_safe">
      <SafeArea />
      {children}
    </node>
  </>
);

/** A row along the upper edge of the window, for `Edge`s. */
export const TopRow = ({ children }: { children: Children }): Element => (
  <node h={92}>
    <Widget left={0} right={0} top={0} />
    <BesideMenu />
    {children}
  </node>
);

export interface EdgeProps extends Omit<Place, 'x' | 'y'> {
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
  children?: Children;
}

/** A point at a fixed distance from the edges of the safe area. Without a distance, it is centred on that axis. */
export const Edge = ({ left, right, top, bottom, children, ...place }: EdgeProps): Element => (
  <node {...place}>
    <Widget
      {...(left === undefined ? (right === undefined ? { centerX: 0 } : { right }) : { left })}
      {...(top === undefined ? (bottom === undefined ? { centerY: 0 } : { bottom }) : { top })}
    />
    {children}
  </node>
);
