import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import type { PackEntry } from '../packDialog/packEntry.ts';
import { PropCountDialog } from './PropCountDialog.ts';

declare global {
  interface ApcMembers {
    PropUseDialog: typeof PropUseDialog;
  }
}

type Used = Message<'knapsack', 'S2C_USE_KNAPSACK'>;

const CHOICE_BOX = 71;
const FRAGMENTS = 74;
const FRAGMENTS_A_BOX = 10;
const PICTURE = 150;
const CHOICE_PICTURE = 92;

/** Opens boxes from the backpack, as many as the player chooses. */
export class PropUseDialog extends PropCountDialog {
  static override PrefabRoute = R['activity-assets'].propDialog.prefab.PropUseDialog;

  declare extra: PackEntry;

  @bind(Label) lbl_title!: Label;
  @bind(Node) nd_box!: Node;
  @bind(Label) lbl_owned!: Label;
  @bindAll(Node) nd_choices!: Node[];

  private prop!: PackEntry;
  private chosen = 0;
  /** The reply with the content has arrived. */
  private isOpened = false;

  override onInit(): void {
    this.prop = this.extra;
    if (this.prop.id === FRAGMENTS) this.unit = FRAGMENTS_A_BOX;
    this.most = this.prop.num - (this.prop.num % this.unit);
    super.onInit();
    this.retainer.on('S2C_USE_KNAPSACK', this.onUsed, this);
    this.showProp();
  }

  private showProp(): void {
    const { id, name, num, reward } = this.prop;
    this.lbl_title.string = id === FRAGMENTS ? '道具兑换' : '使用礼包';
    const isChoice = id === CHOICE_BOX;
    this.nd_box.active = !isChoice;
    this.lbl_name.string = name;
    this.lbl_owned.string = `拥有:  ${num}`;
    if (!isChoice) void showPicture(this.sp_icon, ModLoadAsset.getImgSpriteById(id, this.retainer), PICTURE);
    this.nd_choices.forEach((slot, at) => {
      const choice = isChoice ? reward[at] : undefined;
      slot.active = choice !== undefined;
      if (!choice) return;
      NodeTool.setLabel(slot.getChildByName('lbl_num'), choice.count);
      const picture = ModLoadAsset.getImgSpriteById(choice.id, this.retainer);
      void showPicture(slot.getChildByName('sp_icon')!, picture, CHOICE_PICTURE);
      NodeTool.onTouchEndWithAudio(slot, () => this.choose(at), this);
    });
    this.choose(0);
  }

  private choose(at: number): void {
    this.chosen = at;
    this.nd_choices.forEach((slot, other) => (slot.getChildByName('nd_chosen')!.active = other === at));
  }

  protected override fill(): void {
    this.lbl_count.string = `数量 ${this.count}/${this.most}`;
  }

  // ---- use

  protected override async confirm(): Promise<void> {
    const use = () => socketSend.reqPropUse(this.prop.id, this.prop.reward[this.chosen]?.id ?? 0, this.count);
    const used = await ask(this, use, {}, { failure: '', late: true });
    if (used && !this.isOpened) showContents(used);
  }

  private onUsed(used: Used): void {
    if (used.errCode !== 0) return;
    this.isOpened = true;
    this.onClickClose();
    showContents(used);
  }
}

function showContents({ cInfo }: Used): void {
  if (cInfo.length === 0) return;
  ManorRewardDialog.showUI({
    propInfo: cInfo.map(({ id, count: num }) => ({ id, num })),
    dialogData: { title: '获得道具', btnType: BtnType.COMMON },
  });
}

apc.defineVar('PropUseDialog', PropUseDialog);
