import { display, type Rect, type Size } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '../../src/framework/sdk/base/utils/guard.ts';
import { apc } from '../apc.ts';
import { toGame } from '../shared/utils/host-rect.ts';
import { PortraitAdapter, type RatioType } from './view-adapters/PortraitAdapter.ts';

declare global {
  interface ApcMembers {
    view: View;
  }
}

/** Distances from the edges of the window. */
export interface Insets {
  top: number;
  bottom: number;
  left: number;
  right: number;
}

/** The design size of all screens. */
export const DESIGN = { width: 1334, height: 750 };
/** Channels whose host reports the safe area itself, in its own units. */
const MINI_GAMES: readonly number[] = [ChannelType.WechatGame, ChannelType.QQGame];
const HOME_BAR = 15; // a screen may use this much of the home bar's area, in design units

const isMiniGame = (): boolean => !isWebDeveloper() && MINI_GAMES.includes(game.PFID);

/** Size, scale and safe area of the window. All values are read when asked for. */
export class View {
  /** Design size of the first canvas; all others are fitted from it. */
  curDR: Size | null = null;
  readonly adapter = new PortraitAdapter(this);
  readonly onResized = this.adapter.event.ON_RESIZED.on.bind(this.adapter.event.ON_RESIZED);
  readonly offResized = this.adapter.event.ON_RESIZED.off.bind(this.adapter.event.ON_RESIZED);
  readonly offResizedThisArg = this.adapter.event.ON_RESIZED.offThisArg.bind(this.adapter.event.ON_RESIZED);

  /** @outside */
  get design_size(): Size {
    return display.designSize;
  }

  /** Visible size, in design units. */
  get win_size(): Size {
    return display.winSize;
  }

  get pixel_ratio(): number {
    return display.pixelRatio;
  }

  /** In pixels. */
  get canvas_size(): Size {
    return display.canvasSize;
  }

  /** Size that a background or mask must cover, in design units. */
  get canvas_size_in_game(): Size {
    this.dynamicView();
    const { width, height } = this.canvas_size;
    return { width: width / this.scale_x, height: height / this.scale_y };
  }

  /** @outside */
  get logic_size(): Size {
    const { width, height } = this.canvas_size;
    return { width: width / this.pixel_ratio, height: height / this.pixel_ratio };
  }

  get scale_x(): number {
    return display.scaleX;
  }

  get scale_y(): number {
    return display.scaleY;
  }

  /** In pixels. @outside */
  get visible_size(): Size {
    const { width, height } = this.win_size;
    return { width: width * this.scale_x, height: height * this.scale_y };
  }

  get int_ratio(): number {
    const { width, height } = display.frameSize;
    return width / height;
  }

  get ratio_type(): RatioType {
    return this.adapter.getRatioType();
  }

  get safe_area(): Rect {
    return display.safeArea;
  }

  /** Fits the design size to the aspect ratio of the window: one side keeps its length, the other grows. */
  dynamicView(): void {
    const first = (this.curDR ??= display.designSize);
    const ratio = this.int_ratio;
    const isWide = ratio > first.width / first.height;
    const width = isWide ? first.height * ratio : first.width;
    const height = isWide ? first.height : first.width / ratio;
    const now = display.designSize;
    if (now.width !== width || now.height !== height) display.setDesignSize(width, height);
  }

  /** Safe-area insets (notches and rounded corners), in design units. */
  get insets(): Insets {
    const insets = this.getUpdateCanvasFit();
    if (!isMiniGame() || !sys.Width) return insets;
    const scale = this.win_size.width / sys.Width;
    const { top, bottom, left, right } = insets;
    return { top: top * scale, bottom: bottom * scale, left: left * scale, right: right * scale };
  }

  /** The same, but in mini-games in units of the host's screen. */
  getUpdateCanvasFit(): Insets {
    if (isMiniGame()) {
      const { Width, Height, safeArea } = sys;
      if (!safeArea.width) return { top: 0, bottom: 0, left: 0, right: 0 };
      const bottom = Math.max(0, Height - safeArea.bottom);
      return { top: 0, bottom, left: safeArea.left, right: Width - safeArea.right };
    }
    const { x, y, width, height } = this.safe_area;
    const window = this.win_size;
    return {
      top: window.height - y - height,
      bottom: Math.max(0, y - HOME_BAR),
      left: x,
      right: window.width - x - width,
    };
  }

  /** Size of the upper right corner that the host's menu button takes, in design units. Zero where there is none. */
  get menuCorner(): Size {
    if (!sys.menuButton?.width) return { width: 0, height: 0 };
    const { left, top, width, height } = sys.menuButton;
    const window = this.win_size;
    const { x, y } = toGame({ x: left, y: top, width, height }, window);
    return { width: window.width - x, height: window.height - y };
  }

  /** Aspect ratio of a screen, such as "19.5:9". @outside */
  get9Ratio(width: number, height: number): string {
    return `${width / (height / 9)}:9`;
  }
}

/** Created when the first scene loads. */
export let view: View;

export function initView(): View {
  display.setDesignSize(DESIGN.width, DESIGN.height);
  view = new View();
  return view;
}

apc.define('view', { get: () => view, set: (value) => (view = value) });
