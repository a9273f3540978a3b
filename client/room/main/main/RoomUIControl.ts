import { bind, engine, instantiateInPieces, Node, Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { nextFrame, sleep } from '#client/framework/shared/utils/waiting.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { globle } from '#client/src/common/Globle.ts';
import { device } from '#client/src/framework/sdk/device/device-entry.ts';
import { GamePattern } from '#protocol/cards.ts';
import { DoubleArea } from '../selfbutton/DoubleArea.ts';
import { rData } from '../tableinfo/RData.ts';
import { isRankGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { TopPokerChange } from '../toppoker/TopPokerChange.ts';
import { bidsInPoints } from '../ui/SnatchArea_pw.ts';

const STAY_MARKS = [5, 10, 15, 20];
const RETRY_MS = 500;

const panel = (name: string): AssetRoute<Prefab> => R['room-resultAssets'].intoRes(Prefab, 'prefab', name);

/** Result panel of the current game. */
export const resultPanel = (): AssetRoute<Prefab> => {
  if (isRankGame(rData.gamePattern)) return panel('ResultPanel_pw');
  return panel(rData.isEyMode && rData.gamePattern === GamePattern.CLASSIC ? 'ResultPanel_tl' : 'ResultPanel');
};

/** Shows and hides the areas of the table, and the result of a hand. */
export class RoomUIControl extends XComponent {
  @bind(TopPokerChange, 'nd_topPokerArea') node_topPokerArea!: TopPokerChange;
  @bind(Node, 'comp_outPoker') node_outPokerArea!: Node;
  @bind(Node, 'poker_my') node_handPokerArea!: Node;
  @bind(Node, 'nd_snatch') node_snatchArea!: Node;
  @bind(Node, 'nd_scores') node_scoreArea!: Node;
  @bind(DoubleArea, 'nd_double') node_doubleArea!: DoubleArea;
  @bind(Node) node_underArea!: Node;
  @bind(Node, 'nd_selfBtn') node_selfBtnArea!: Node;
  @bind(Node) node_matchTips!: Node;

  node_replayArea: Node | null = null;
  /** Creates the replay area. Only a replay needs it. */
  makeReplayArea: () => Node | null = () => null;
  node_resultDialog: Node | null = null;
  /** `resIsLoad`: a result panel is loading. `resIsCallDes`: it is no longer wanted. */
  resIsLoad = false;
  resIsCallDes = false;

  // Screen shape

  sceen169(): void {
    rData.fitScreen(1);
  }

  sceen189(): void {
    rData.fitScreen(2);
    if (device.ins.isIOS()) this.node_matchTips.y += rData.roomBothHighAdapta;
  }

  sceenIpad(): void {
    rData.fitScreen(3);
  }

  // Areas

  showHandPokerArea(): void {
    this.node_handPokerArea.active = true;
  }

  hideHandPokerArea(): void {
    this.node_handPokerArea.active = false;
  }

  showSnatchArea(): void {
    (bidsInPoints() ? this.node_scoreArea : this.node_snatchArea).active = true;
  }

  hideSnatchArea(): void {
    this.node_snatchArea.active = this.node_scoreArea.active = false;
  }

  showDoubleArea(): void {
    const { node } = this.node_doubleArea;
    if (node.active) return;
    node.active = true;
    this.node_doubleArea.show();
  }

  hideDoubleArea(): void {
    this.node_doubleArea.node.active = false;
  }

  showBottomPokerArea(): void {
    this.node_topPokerArea.showBottomPoker();
  }

  hideBottomPokerArea(): void {
    this.node_topPokerArea.hideBottomPoker();
  }

  showWildPokerArea(): void {
    this.node_topPokerArea.showWildPoker();
  }

  hideWildPokerArea(): void {
    this.node_topPokerArea.hideWildPokerBox();
  }

  showWildSky(): void {
    this.node_topPokerArea.showWildSky();
  }

  onTopPokerShowAll(): void {
    this.node_topPokerArea.onEndShowAll();
  }

  showReplayPanel(): void {
    this.node_replayArea ??= this.makeReplayArea();
    if (this.node_replayArea) this.node_replayArea.active = true;
  }

  hideReplayPanel(): void {
    if (this.node_replayArea) this.node_replayArea.active = false;
  }

  // The result

  /** Preloads the panel while the table still shows the last cards. */
  prepareResultPanel(): void {
    void this.retainer.load(resultPanel());
  }

  async showResultPanel(): Promise<void> {
    if (this.node_resultDialog || this.resIsLoad) return;
    this.resIsLoad = true;
    globle.stayTimeReportStart('loadResult', STAY_MARKS, '结算界面');
    const panel = await waits.for(this.makePanel(resultPanel()));
    globle.stayTimeReportStop('loadResult', STAY_MARKS);
    const isWanted = this.isValid && !this.resIsCallDes;
    this.resIsLoad = this.resIsCallDes = false;
    if (!isWanted) panel?.destroy();
    if (!isWanted || !panel) return;
    this.node_resultDialog = panel;
    this.node.addChild(this.node_resultDialog);
    this.node_resultDialog.active = true;
  }

  /** Retries until the panel has loaded. Returns null when the room has closed. */
  private async makePanel(route: AssetRoute<Prefab>): Promise<Node | null> {
    while (this.isValid && !this.resIsCallDes) {
      const { ok, value } = await this.retainer.load(route);
      if (ok) return this.prepare(await instantiateInPieces(value));
      await sleep(RETRY_MS);
    }
    return null;
  }

  /** Prepares what the renderer needs for the panel's first frame. */
  private async prepare(panel: Node): Promise<Node> {
    engine.renderer?.prepare(panel);
    if (engine.renderer) await nextFrame();
    return panel;
  }

  hideResultPanel(): void {
    this.resIsCallDes = true;
    if (this.node_resultDialog) this.disResult();
    else if (!this.resIsLoad) this.resIsCallDes = false;
  }

  disResult(): void {
    if (!this.node_resultDialog) return;
    this.node_resultDialog.destroy();
    rData.showEndPanel(false); // offers may arrive before the frame ends
    this.node_resultDialog = null;
    this.resIsLoad = false;
    this.resIsCallDes = false;
  }
}
