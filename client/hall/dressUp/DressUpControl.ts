import { bind, bindAll, Label, Node, Toggle, type TouchEvent } from '#engine';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { DAY_SECONDS, HOUR_SECONDS, timestamp2Date } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { DressUpConfig } from './DressUpConfig.ts';
import { DressUpItem } from './DressUpItem.ts';
import { showCardFace } from './showCardFace.ts';
import { type SkinRecord, skinRecords, SkinState } from './skinRecords.ts';

declare global {
  interface ApcMembers {
    DressUpControl: typeof DressUpControl;
  }
}

/** The kind of items on each tab. */
const TABS: readonly number[] = [GoodKind.Border, GoodKind.PokerFace, GoodKind.Bubble, GoodKind.Clock];
const SAMPLES: Partial<Record<GoodKind, string>> = { [GoodKind.Bubble]: '你好', [GoodKind.Clock]: '23' };
const SKY_FLOOR_FACE = 6001;
const BUBBLE_TIME = 5;
const PREVIEW = 200;
const FACE = 100;

const STATES = { [SkinState.locked]: '未解锁', [SkinState.owned]: '已拥有', [SkinState.worn]: '已携带' };

/** The player's wardrobe. */
export class DressUpControl extends XComponent {
  @bindAll(Toggle) nd_tabs!: Toggle[];
  @bind(List) comp_dressList!: List;
  @bind(Node) nd_details!: Node;
  @bind(Node) nd_head!: Node;
  @bind(Label) lbl_bubbleTips!: Label;
  @bind(Node) nd_skinNode!: Node;
  @bind(Node) nd_pokerfaceBg!: Node;
  @bind(Node) btn_changeSkin!: Node;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_des!: Label;
  @bind(Label) lbl_state!: Label;
  @bind(Node) nd_timeBubble!: Node;

  private uid = 0;
  private type: number = GoodKind.Border;
  private readonly skins = new Map<number, SkinRecord[]>();
  private readonly selected = new Map<number, number>();

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_changeSkin, () => this.change(), this);
    this.nd_details.active = this.nd_timeBubble.active = false;
  }

  override onDisable(): void {
    this.hideBubble();
  }

  private get isOwn(): boolean {
    return this.uid === user.uid;
  }

  /**
   * `dressType`: the kind to show first, -1 for the last one. `dressId`: the item to select, by default the one that is
   * worn.
   */
  onOpen(uid: number, dressType = -1, dressId?: number): void {
    this.uid = uid;
    if (TABS.includes(dressType)) this.type = dressType;
    this.nd_tabs[TABS.indexOf(this.type)]!.isChecked = true;
    void this.initData(uid, dressId);
  }

  async initData(uid: number, dressId?: number): Promise<void> {
    const reply = await socketSend.getSkinInfo(uid);
    if (!reply || !this.isValid || uid !== this.uid) return;
    this.skins.clear();
    for (const kind of reply.allSkinInfo) {
      const records = skinRecords(kind);
      this.skins.set(kind.type, records);
      const worn = records.findIndex(({ state }) => state === SkinState.worn);
      if (worn >= 0) this.selected.set(kind.type, worn);
    }
    const wanted = this.records.findIndex(({ skinId }) => skinId === dressId);
    if (wanted >= 0) this.selected.set(this.type, wanted);
    this.showType();
    if (wanted >= 0) this.comp_dressList.scrollTo(wanted);
  }

  onTab(_toggle: Toggle, data: string): void {
    playClickAudio();
    this.type = TABS[Number(data)]!;
    this.showType();
    this.comp_dressList.scrollTo(0);
  }

  private get records(): SkinRecord[] {
    return this.skins.get(this.type) ?? [];
  }

  private showType(): void {
    this.hideBubble();
    const index = this.selected.get(this.type) ?? 0;
    this.selected.set(this.type, index < this.records.length ? index : 0);
    this.comp_dressList.numItems = this.records.length;
    this.showDetails();
  }

  onBorderItemRender(cell: Node, index: number): void {
    const item = cell.getComponent(DressUpItem)!;
    const record = this.records[index]!;
    item.setIndex(index);
    item.initData(
      record,
      (chosen) => this.select(chosen),
      this.selected.get(this.type) ?? 0,
      (tag) => this.showBubble(tag, record),
    );
  }

  private select(index: number): void {
    this.selected.set(this.type, index);
    for (const cell of this.comp_dressList.content.children) cell.getComponent(DressUpItem)?.markSelected(index);
    this.showDetails();
  }

  // ---- the selected item

  private showDetails(): void {
    const record = this.records[this.selected.get(this.type) ?? 0];
    this.nd_details.active = record !== undefined;
    if (!record) return;
    const { type, skinId, title, des } = record;
    this.lbl_title.string = title;
    this.lbl_des.string = des;
    this.showPreview(type, skinId);
    this.showState(record);
  }

  private showPreview(type: number, id: number): void {
    const isFace = type === GoodKind.PokerFace;
    this.nd_head.active = type === GoodKind.Border;
    if (this.nd_head.active) void showFace(this.nd_head, this.retainer, user.uface, FACE);
    this.lbl_bubbleTips.node.active = type in SAMPLES;
    this.lbl_bubbleTips.string = SAMPLES[type as GoodKind] ?? '';
    this.lbl_bubbleTips.node.color = DressUpConfig.getTtileCfg(type, id)?.color ?? 0;
    this.nd_skinNode.active = !isFace;
    this.nd_pokerfaceBg.active = isFace;
    if (isFace) void showCardFace(this.nd_pokerfaceBg, id, this.retainer);
    else
      DressUpConfig.loadDress(this.nd_skinNode, type, id, this.retainer, () =>
        DressUpConfig.fit(this.nd_skinNode, PREVIEW),
      );
  }

  private showState({ state, endTime, useCount }: SkinRecord): void {
    this.btn_changeSkin.active = this.isOwn && state === SkinState.owned;
    const until = endTime > 0 ? `${timestamp2Date(endTime * 1000, '-')}到期` : '';
    this.lbl_state.string = useCount > 0 ? `可使用${useCount}局` : until || STATES[state];
    this.lbl_state.node.active = state === SkinState.locked || useCount > 0 || endTime > 0;
  }

  private async change(): Promise<void> {
    const record = this.records[this.selected.get(this.type) ?? 0];
    if (!record) return;
    const { type, skinId } = record;
    const isWorn = await ask(this, () => socketSend.changeSkin(type, skinId), { 1: '装扮已到期' }, { late: true });
    if (isWorn && type === GoodKind.PokerFace && skinId === SKY_FLOOR_FACE)
      void Dot.pickDot(DotData.dotName.skyWildPoker_uer_poker);
    if (!this.isValid || !this.node.activeInHierarchy) return;
    if (isWorn) toast.show('更换成功');
    await this.initData(this.uid);
  }

  // ---- remaining time

  private showBubble(tag: Node, { endTime }: SkinRecord): void {
    const left = endTime - serverSeconds();
    if (left <= 0) return;
    const time = left > DAY_SECONDS ? `${Math.ceil(left / DAY_SECONDS)}天` : `${Math.floor(left / HOUR_SECONDS)}小时`;
    NodeTool.setLabelForChild(this.nd_timeBubble, `使用有效期${time},到期后将无法使用`);
    const { x, y } = this.nd_timeBubble.parent!.toLocal(tag.toWorld());
    this.nd_timeBubble.setPosition(x, y + 8);
    this.nd_timeBubble.active = true;
    this.unschedule(this.hideBubble);
    this.scheduleOnce(this.hideBubble, BUBBLE_TIME);
    NodeTool.getCanvas()?.on('touch-start', this.onTouch, this, true);
  }

  private onTouch({ target }: TouchEvent): void {
    if (target.name !== 'nd_timeTag') this.hideBubble();
  }

  private readonly hideBubble = (): void => {
    this.nd_timeBubble.active = false;
    NodeTool.getCanvas()?.off('touch-start', this.onTouch, this, true);
  };
}

apc.defineVar('DressUpControl', DressUpControl);
