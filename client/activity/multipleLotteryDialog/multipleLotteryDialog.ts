import { bind, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playDraw } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { reportOffer, watchFor } from '#client/src/common/watchVideo.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { WarehouseID } from '#protocol/items.ts';
import { GoodKind, SUCCESS } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { blink, runLight, show } from '../shared/lightRun.ts';
import { showRewards } from '../shared/showRewards.ts';
import { multipleLotteryRuleDialog } from './multipleLotteryRuleDialog.ts';

type State = WebPayload<'bounsLottery init'>;
type Prize = State['reward'][number];

const SCENE = '倍数抽奖机';
const ICON_SCALE = 0.45;
const BAD_DATA = '请求活动数据错误！';
const { dotName } = DotData;
const { reportName } = BiReportName;

/** The lowest multiple, and the lowest number of beans, for each of the upper colours. */
const MULTIPLES = [2, 3, 5];
const AMOUNTS = [500_000, 1_500_000, 3_000_000];
const BEST = 4;

/** The index of a prize's cell colour, from common to the best. */
function gradeOf({ tid, rate, num }: Prize): number {
  if (!rate && tid !== WarehouseID.GameBean && tid !== WarehouseID.Bean) return 1;
  const [steps, worth] = rate ? [MULTIPLES, rate] : [AMOUNTS, num];
  const reached = steps.filter((least) => worth >= least).length;
  return reached === 0 ? 0 : reached + 1;
}

/** A draw in which a light runs around a ring of prizes. Some multiply the player's beans. */
export class multipleLotteryDialog extends XComponent {
  @bind(Node) nd_prop!: Node;
  @bind(Node) btn_lottery!: Node;
  @bind(Node) btn_rule!: Node;
  @bind(Node) lbl_cnt!: Node;
  @bind(Label) lbl_tips!: Label;
  IsRunningStatus = false;
  curDrawCnt = 0;
  curLightIdx = 0;
  /** The dialog around the page, which can't be closed during a draw. */
  _layerRoot: UIDialog | null = null;
  extra: State | null = null;
  /** Pictures of the cells by colour. */
  grades: SpriteFrame[] = [];

  override onLoad(): void {
    onTap(this.btn_lottery, () => this._onClickLottery(), this);
    onTap(this.btn_rule, this._onClickRule, this);
    onNewDay(this, () => this.IsRunningStatus || this.load());
  }

  override start(): void {
    void Dot.pickDot(dotName.multiple_lottery_exposure);
    BiReportMgr.replaceTipsReport({
      rData: reportName.activity_exposure,
      tipStr: [SCENE],
      reportMode: ReportMode.next,
    });
    reportOffer(SCENE);
  }

  async init(host: UIDialog): Promise<void> {
    this._layerRoot = host;
    this.btn_lottery.active = false;
    await this.load();
  }

  private async load(): Promise<void> {
    const data = await readWeb(this, () => httpSend.getMultipleLotteryData());
    if (!data) return;
    this.extra = data;
    this._initData(this.extra);
  }

  private get lights(): Node[] {
    return this.nd_prop.children.map((cell) => cell.getChildByName('sp_light')!);
  }

  private _initData({ reward, surplusTimes, maxTimes }: State): void {
    this.lights.forEach((light, index) => (light.active = index === 0));
    this.curLightIdx = 0;
    this.showCount(surplusTimes);
    this.btn_lottery.active = true;
    this.lbl_tips.string = `每日参与次数上限为${maxTimes}次，凌晨0点刷新`;
    this.nd_prop.children.forEach((cell, index) => {
      const prize = reward[index];
      if (prize) void this.fillCell(cell, prize);
    });
  }

  private async fillCell(cell: Node, prize: Prize): Promise<void> {
    const { tid, rate, num } = prize;
    const grade = gradeOf(prize);
    NodeTool.setSpriteFrame(cell.getChildByName('sp_grade'), this.grades[grade] ?? null);
    cell.getChildByName('sp_rays')!.active = grade === BEST;
    const { name = '', url } = ConfigMgr.getConfigInfo(GoodKind.Item, tid);
    NodeTool.setLabel(cell.getChildByName('lbl_name'), rate ? `${rate}倍${name}` : `${name}x${calcValueZh(num)}`);
    const picture = rate
      ? (await this.retainer.load(R.common.public.texture.prop.icon_beans03)).value
      : await ModLoadAsset.loadGather(GoodKind.Item, url, this.retainer);
    if (!this.isValid || !picture) return;
    const icon = cell.getChildByName('sp_icon')!;
    icon.getComponent(Sprite)!.sizeMode = 'raw';
    icon.getComponent(Sprite)!.spriteFrame = picture;
    icon.scale = ICON_SCALE;
    const pile = cell.getChildByName('nd_pile')!;
    pile.active = grade > 2;
    for (const more of pile.children) {
      more.getComponent(Sprite)!.sizeMode = 'raw';
      more.getComponent(Sprite)!.spriteFrame = picture;
      more.scale = ICON_SCALE * 0.75;
    }
  }

  private showCount(count: number): void {
    this.curDrawCnt = count;
    NodeTool.setLabel(this.lbl_cnt, count);
    this.btn_lottery.getComponent(Button)!.disable = count <= 0;
    user.redPointStatus.bounsLottery = count > 0 ? 1 : 0;
  }

  // ---- the draw

  private setLocked(isLocked: boolean): void {
    if (this._layerRoot) this._layerRoot.isLock = isLocked;
  }

  /** Delays the display of new beans until the light has stopped. */
  private setRunning(isRunning: boolean): void {
    this.IsRunningStatus = user.multipleLotteryDrawState = isRunning;
    this.setLocked(isRunning);
  }

  async _onClickLottery(): Promise<void> {
    if (this.IsRunningStatus) toast.show('正在抽奖！');
    else if (this.curDrawCnt <= 0) toast.show('抽奖次数不足！');
    else {
      this.setLocked(true);
      const onShow = (): void => void Dot.pickDot(dotName.multiple_lottery_click_video);
      await this.getDrawReward(await watchFor(SCENE, DotDateTask.multiplLottery, onShow));
    }
  }

  async getDrawReward(way: number | null): Promise<void> {
    if (this.IsRunningStatus) return;
    if (way === null) {
      this.setLocked(false);
      return;
    }
    void Dot.pickDot(dotName.multiple_lottery_finish_video);
    playDraw();
    this.setRunning(true);
    const prize = await ask(this, httpSend.getMultipleLotteryReward());
    if (prize) await this.showDraw(prize);
    this.setRunning(false);
  }

  private async showDraw({ id, tid, recv }: WebPayload<'bounsLottery reward'>): Promise<void> {
    void Dot.pickDot(dotName.multiple_lottery_draw);
    BiReportMgr.reportEvent(reportName.multiple_lottery_draw);
    void this.updateRedPoint();
    const { lights } = this;
    const target = Number(id) - 1;
    if (!lights[target]) {
      toast.show(BAD_DATA);
      return;
    }
    this.showCount(this.curDrawCnt - 1);
    show(lights[this.curLightIdx]!);
    await runLight(this.nd_prop, lights, this.curLightIdx, target);
    this.curLightIdx = target;
    await blink(lights[target]!);
    if (!apc.gameShop?.isOpened) showRewards(SCENE, [{ id: tid, num: recv }]);
  }

  private async updateRedPoint(): Promise<void> {
    const { code, dt } = await httpSend.getHallInfo();
    const redPoint = code === SUCCESS ? dt.res?.data?.redPoint : undefined;
    if (redPoint) user.redPointStatus.bounsLottery = redPoint.bounsLottery > 0 ? 1 : 0;
  }

  _onClickRule(): void {
    void ui.waitsOpen(multipleLotteryRuleDialog);
  }

  override onDisable(): void {
    this.setRunning(false);
  }
}
