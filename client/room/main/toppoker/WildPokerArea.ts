import { bindAll, instantiate } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { hear } from '../hear.ts';
import { PokerTop } from '../poker/PokerTop.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { rData } from '../tableinfo/RData.ts';
import { isWildGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { RoomWildSpineCrl, type WildTitle } from './RoomWildSpineCrl.ts';

const SCALE = 0.8;
const X = { one: 61, two: 31 };
const ABOVE_MIDDLE = 100;
const SKY = 0;
const FLOOR = 1;

/** The wild figures beside the bottom cards. The deal and the doubling wait until they have been shown. */
export class WildPokerArea extends XComponent {
  /** The sky wild figure, or the only one; then the floor wild figure. */
  @bindAll(PokerTop) nd_wildInfo!: PokerTop[];

  isNormalWild = true;
  isShowing = false;
  private reveal: RoomWildSpineCrl | null = null;

  override onLoad(): void {
    super.onLoad();
    this.isNormalWild = isWildGame(rData.gamePattern);
    hear(this, this._onRecover, 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.overReplayShow, 'REP_OVERPLAY');
  }

  override start(): void {
    this.node.x = this.isNormalWild ? X.one : X.two;
    this._onRecover();
  }

  /** Runs before the deal. */
  async showWildSky(onShown?: () => void): Promise<void> {
    if (this.isShowing) return;
    this.isShowing = true;
    await this.load();
    this.isShowing = false;
    if (!this.isValid) return;
    this.hide();
    this.play(SKY, 'tian', () => {
      this.putUpSky();
      onShown?.();
    });
  }

  async show(): Promise<void> {
    await this.load();
    if (!this.isValid) return;
    const state = TabelState.getMainStatus();
    if (rData.isReplay || state < GameState.StartGame || state >= GameState.InGame) this.recoverUpdateArea();
    else if (state >= GameState.ShowBottomPoker) {
      this.play(this.isNormalWild ? SKY : FLOOR, this.isNormalWild ? 'lai' : 'di', () => this.updateArea());
    } else if (state > GameState.StartGame && !this.isNormalWild) this.putUpSky();
  }

  hide(): void {
    for (const { node } of this.nd_wildInfo) node.opacity = 0;
  }

  /** Runs when there is a landlord and the last figure has been shown. */
  updateArea(): void {
    this.putUp(rData.wildInfo);
    events.emit('OVER_JDZ_ANI_UPDATE');
    events.emit('WILDANI_LASTOVER');
  }

  recoverUpdateArea(): void {
    this.putUp(figures());
    this.reveal?.forceHide();
  }

  private _onRecover(): void {
    if (!rData.isWildPattern()) return;
    const state = TabelState.getMainStatus();
    if (state >= GameState.ShowBottomPoker) this.recoverUpdateArea();
    else if (state === GameState.StartGame && !this.isNormalWild) void this.showWildSky();
    else if (state > GameState.StartGame && !this.isNormalWild) this.putUpSky();
    else this.hide();
  }

  private overReplayShow(): void {
    if (rData.isWildPattern()) this.putUp(this.isNormalWild ? [rpData.re_laizi] : rpData.reWildInfo);
  }

  private putUpSky(): void {
    this.putUp(figures().slice(0, 1));
    events.emit('WILDSKY_TO_POST');
  }

  private putUp(figures: readonly number[]): void {
    const count = this.isNormalWild ? 1 : figures.length;
    this.nd_wildInfo.forEach((card, tag) => {
      const isShown = tag < count && Boolean(figures[tag]);
      card.node.opacity = isShown ? 255 : 0;
      if (!isShown) return;
      if (this.isNormalWild) card.node.setPosition(0, 0);
      card.node.scale = SCALE;
      card.resetAll();
      card.setBack(false, figures[tag]!, tag, true);
    });
  }

  // The reveal in the middle of the screen

  /** Without the animation the figure shows at once, since the table waits for it. */
  private play(wild: number, title: WildTitle, onShown: () => void): void {
    if (!this.reveal) {
      onShown();
      return;
    }
    const layer = this.reveal.node.parent!;
    const middle = NodeTool.getRelativePostion(NodeTool.getCanvas(), layer);
    this.reveal.node.setPosition(middle.x, middle.y + ABOVE_MIDDLE);
    this.reveal.target = layer.toLocal(this.nd_wildInfo[wild]!.node.toWorld());
    this.reveal.show(rData.wildInfo[wild]!, title, onShown);
  }

  private async load(): Promise<void> {
    if (this.reveal) return;
    const { value } = await this.retainer.load(R['room-coreAssets'].prefab.spine_laiziOpen);
    if (!value || !this.isValid || this.reveal) return;
    const node = instantiate(value);
    node.active = false;
    // Not below this node, which the card counter hides.
    this.node.parent!.parent!.addChild(node);
    this.reveal = node.getComponent(RoomWildSpineCrl);
  }
}

const figures = (): readonly number[] => (rData.isReplay ? rpData.reWildInfo : rData.wildInfo);
