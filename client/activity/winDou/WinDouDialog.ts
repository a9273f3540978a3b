import { bind, bindAll, Label, type Node, Node as NodeType, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { Rules_Dialog } from '../rulesDialog/Rules_Dialog.ts';
import { showRewards } from '../shared/showRewards.ts';
import { JarCarousel } from './JarCarousel.ts';

type Home = Message<'dayActivity', 'S2C_YJG_HOME_INFO'>;
type Jar = Home['plist'][number];

declare global {
  interface Doors {
    WinDouDialog?: typeof WinDouDialog;
  }
}

const NAME = '赢豆罐';
const COPPER = 1;
const LEVELS = 3;
const NOT_BOUGHT = -1;
const BLINK_SECONDS = 0.5;
const DIAMONDS_A_YUAN = 10;

const twoDigits = (value: number): string => String(value).padStart(2, '0');
const clock = (seconds: number): string => `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;

/** The win-bean jars. The player buys one, fills it by winning several hands in a row, and can empty it at any time. */
export class WinDouDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].winDouDialog.prefab.winDouDialog;

  declare extra: Home;

  @bind(NodeType) nd_touch!: Node;
  @bindAll(NodeType, 'nd_jar') nd_jar!: Node[];
  @bindAll(NodeType, 'nd_dou') nd_dou!: Node[];
  @bindAll(NodeType, 'nd_light') nd_light!: Node[];
  @bind(NodeType) btn_rule!: Node;
  @bind(NodeType) btn_close!: Node;
  @bind(NodeType) btn_left!: Node;
  @bind(NodeType) btn_right!: Node;
  @bind(NodeType) btn_get!: Node;
  @bind(NodeType) btn_begin!: Node;
  @bind(NodeType) btn_take!: Node;
  @bind(NodeType) lbl_text!: Node;
  @bind(Label) lbl_time!: Label;
  @bind(Label) lbl_tips!: Label;
  /** Pictures of an empty and a full jar. */
  sp_jar_mid: SpriteFrame[] = [];
  /** Lids of the gold, silver and copper jar. */
  sp_jar_head: SpriteFrame[] = [];
  /** Lamps that are off and on. */
  pictures: SpriteFrame[] = [];

  leftTime = 0;
  /** End of the challenge in milliseconds. Compared with the clock, since a hidden page counts no seconds. */
  private end = 0;
  startMidJarLevel = 0;
  private jars = new Map<number, Jar>();
  private carousel!: JarCarousel;
  private isLit = false;

  override onInit(): void {
    this.carousel = new JarCarousel(this.nd_jar, this.nd_dou, () => this.showFront());
    this.carousel.listen(this.nd_touch, this);
    this.retainer.on('S2C_YJG_HOME_INFO', this.onHome, this);
    const renew = () => socketSend.getWinDouData(true);
    onNewDay(this, renew);
    // Loads the state again after a reconnect, such as that the challenge has begun.
    this.retainer.on('S2C_USERINFO', () => void renew());
    const taps: readonly (readonly [Node, () => unknown])[] = [
      [this.btn_close, () => this.onClickClose()],
      [this.btn_rule, () => this.openRules()],
      [this.btn_left, () => this.carousel.turn(-1)],
      [this.btn_right, () => this.carousel.turn(1)],
      [this.btn_get, () => this.buy()],
      [this.btn_begin, () => this.begin()],
      [this.btn_take, () => this.askToTake()],
    ];
    for (const [button, act] of taps) onTap(button, () => act(), this);
    this.fill(this.extra);
  }

  override onOpen(): void {
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.activity_exposure, tipStr: [NAME] });
    this.retainer.schedule(this.blink, BLINK_SECONDS);
    user.redPointStatus.winDou = 0;
  }

  private readonly blink = (): void => {
    this.isLit = !this.isLit;
    for (const strip of this.nd_light) NodeTool.setSpriteFrame(strip, this.pictures[this.isLit ? 1 : 0] ?? null);
  };

  private openRules(): void {
    playClickAudio();
    void ui.waitsOpen(Rules_Dialog, { actType: 'winDou' });
  }

  // ---- the jars

  private onHome(data: Home): void {
    this.extra = data;
    this.fill(data);
  }

  private isBought = (level: number): boolean => (this.jars.get(level)?.isOpen ?? NOT_BOUGHT) !== NOT_BOUGHT;

  private get own(): Jar | undefined {
    return [...this.jars.values()].find(({ level }) => this.isBought(level));
  }

  /** The jar of a node. The nodes show three levels in a row; the middle one was in front at the start. */
  private jarAt(node: number): Jar | undefined {
    return this.jars.get(((this.startMidJarLevel - 1 + node - 1 + LEVELS) % LEVELS) + 1);
  }

  private fill({ plist }: Home): void {
    this.jars = new Map(plist.map((jar) => [jar.level, jar]));
    this.startMidJarLevel = this.own?.level ?? COPPER;
    this.carousel.reset();
    this.nd_jar.forEach((node, index) => {
      const jar = this.jarAt(index);
      if (!jar) return;
      NodeTool.setSpriteFrame(node.getChildByName('head'), this.sp_jar_head[LEVELS - jar.level] ?? null);
      NodeTool.setSpriteFrame(node, this.sp_jar_mid[jar.nowVal > 0 ? 1 : 0] ?? null);
      const beans = `${calcValueZh(jar.list[0]?.cnt ?? 0)}游戏豆`;
      NodeTool.setLabel(this.nd_dou[index]!.getChildByName('lbl_num'), beans);
    });
    const start = this.jars.get(this.startMidJarLevel);
    if (!start) return;
    const beans = calcValueZh(start.list[0]?.cnt ?? 0);
    this.lbl_tips.string = `您已到达${start.nowVal}连胜，如您此时取出游戏豆，您将获得${beans}游戏豆！`;
    this.leftTime = start.leftTime;
    this.end = serverNow() + start.leftTime * 1000;
    this.countDown();
    this.showFront();
  }

  private countDown(): void {
    this.retainer.unschedule(this.tick);
    if (!this.own || this.leftTime <= 0) return;
    this.showTime();
    this.retainer.schedule(this.tick, 1);
    events.emit('WIN_DOU_LEFT_TIME', this.leftTime);
  }

  private showTime(): void {
    this.lbl_time.string = `挑战剩余时间：${clock(this.leftTime)}`;
  }

  private readonly tick = (): void => {
    this.leftTime = Math.max(0, Math.round((this.end - serverNow()) / 1000));
    this.showTime();
    if (this.leftTime > 0) return;
    this.retainer.unschedule(this.tick);
    this.showFront();
  };

  /** Shows the actions for the jar in front. */
  private showFront(): void {
    const jar = this.jarAt(this.carousel.front);
    if (!jar) return;
    const isOwn = this.isBought(jar.level);
    const isStarted = jar.isOpen > 0;
    this.btn_begin.active = jar.isOpen === 0;
    this.btn_take.active = isStarted;
    this.btn_get.active = !isOwn;
    this.lbl_tips.node.parent!.active = isStarted;
    this.lbl_time.node.active = isOwn && this.leftTime > 0;
    this.lbl_text.active = !this.lbl_time.node.active;
    NodeTool.setLabel(this.btn_get.getChildByName('label'), this.own ? '不可同时挑战' : priceOf(jar));
  }

  // ---- buying, starting, taking out

  private buy(): void {
    const { own } = this;
    if (own) {
      toast.show(own.isOpen === 0 ? '请挑战结束后，再尝试购买' : '请先领取游戏豆后，再尝试购买');
      return;
    }
    const { price: use, id, applecfg } = this.jarAt(this.carousel.front)!;
    BiReportMgr.reportPay(NAME, use);
    GamePayUtil.startPay({ use, id, applecfg, sucCb: () => void socketSend.getWinDouData(true) });
  }

  private async begin(): Promise<void> {
    const { level } = this.jarAt(this.carousel.front)!;
    if (await ask(this, () => socketSend.getWinDouBegin(level), {}, { failure: '开启失败' })) toast.show('开启成功');
  }

  private askToTake(): void {
    const { level } = this.jarAt(this.carousel.front)!;
    const isRunning = this.leftTime > 0;
    const question = isRunning ? '是否确认取出？游戏豆取出时，您的本次挑战机会将会自动取消' : '是否确认取出？';
    tipsUI.ask(question, () => void this.take(level));
  }

  private async take(level: number): Promise<void> {
    const gains = await ask(this, () => socketSend.getWinDouReward(level), {}, { failure: '获取失败', late: true });
    if (!gains) return;
    showRewards(
      NAME,
      gains.reward.map(({ id, cnt }) => ({ id, num: cnt })),
    );
  }
}

const priceOf = ({ price }: Jar): string =>
  isThisPfid([ChannelType.Xiaomi]) ? `${price * DIAMONDS_A_YUAN}钻石激活` : `${price}元激活`;

apc.defineVar('WinDouDialog', WinDouDialog);
