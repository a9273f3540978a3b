import { display, type Rect, type Size } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '../../src/framework/sdk/base/utils/guard.ts';
import { apc } from '../apc.ts';
import { PortraitAdapter, type RatioType } from './view-adapters/PortraitAdapter.ts';

declare global {
  interface ApcMembers {
    view: View;
  }
}

/** Distances that a screen keeps from the edges of the window. */
export interface Insets {
  top: number;
  bottom: number;
  left: number;
  right: number;
}

/** What all screens are laid out for. */
const DESIGN = { width: 1334, height: 750 };
/** Channels whose host tells the safe area itself, in its own units. */
const MINI_GAMES: readonly number[] = [ChannelType.WechatGame, ChannelType.QQGame];
const HOME_BAR = 15; // units at the bottom that a screen may use all the same

const isMiniGame = (): boolean => !isWebDeveloper() && MINI_GAMES.includes(game.PFID);

/** Answers what a screen wants to know of the window. All sizes are read afresh. */
export class View {
  /** The design size of the first canvas, from which all others are fitted. */
  curDR: Size | null = null;
  readonly adapter = new PortraitAdapter(this);
  readonly onResized = this.adapter.event.ON_RESIZED.on.bind(this.adapter.event.ON_RESIZED);
  readonly offResized = this.adapter.event.ON_RESIZED.off.bind(this.adapter.event.ON_RESIZED);
  readonly offResizedThisArg = this.adapter.event.ON_RESIZED.offThisArg.bind(this.adapter.event.ON_RESIZED);

  /** @outside */
  get design_size(): Size {
    return display.designSize;
  }

  /** What is visible, in design units. */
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

  /** What a background or mask must cover, in design units. */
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

  /** Gives the design area the shape of the window: one side keeps its first length, the other grows. */
  dynamicView(): void {
    const first = (this.curDR ??= display.designSize);
    const ratio = this.int_ratio;
    const isWide = ratio > first.width / first.height;
    const width = isWide ? first.height * ratio : first.width;
    const height = isWide ? first.height : first.width / ratio;
    const now = display.designSize;
    if (now.width !== width || now.height !== height) display.setDesignSize(width, height);
  }

  /** What notches and corners take at each edge, in design units. */
  get insets(): Insets {
    const insets = this.getUpdateCanvasFit();
    if (!isMiniGame() || !sys.Width) return insets;
    const scale = this.win_size.width / sys.Width;
    const { top, bottom, left, right } = insets;
    return { top: top * scale, bottom: bottom * scale, left: left * scale, right: right * scale };
  }

  /** The same, but in mini-games in the units of the host's screen. */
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

  /** The shape of a screen, such as "19.5:9". @outside */
  get9Ratio(width: number, height: number): string {
    return `${width / (height / 9)}:9`;
  }
}

/** Made when the first scene loads. */
export let view: View;

export function initView(): View {
  display.setDesignSize(DESIGN.width, DESIGN.height);
  view = new View();
  return view;
}

apc.define('view', { get: () => view, set: (value) => (view = value) });
