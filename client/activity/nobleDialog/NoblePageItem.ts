import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { nobleControl, privilegeShowType } from '#client/src/common/noble/NobleControl.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { TipUI } from '#client/src/manor/core/tips/propTip.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';

type Level = Message<'common', 'S2C_RET_NOBLE_CONFIG'>['nobleConf'][number];

const GREW = 0xf84f6f;
const PLAIN = 0x344089;

/** The privileges of a noble level. */
export class NoblePageItem extends XComponent {
  @bind(Label) lbl_title!: Label;
  @bind(List) sv_privallege!: List;
  @bind(List) sv_reward!: List;
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_arealy!: Node;
  @bind(Node) btn_no!: Node;
  data: Level | null = null;
  privallegeListData: { desc: string; type: privilegeShowType }[] = [];

  override onLoad(): void {
    onTap(this.btn_get, () => this.claim(), this);
  }

  init(data: Level): void {
    this.data = data;
    this.lbl_title.string = `贵族${data.nobleLv} 介绍`;
    this.privallegeListData = nobleControl.getCurLvPrivallegeData(data.nobleLv);
    this.sv_privallege.numItems = this.privallegeListData.length;
    this.sv_reward.numItems = data.reward.length;
    this.showClaim();
  }

  private showClaim(): void {
    const { nobleLv } = this.data!;
    const isReached = nobleLv <= nobleControl.nobleLv;
    const isTaken = nobleControl.getNobleLv.includes(nobleLv);
    this.btn_no.active = !isReached;
    this.btn_get.active = isReached && !isTaken;
    this.btn_arealy.active = isReached && isTaken;
  }

  onPrivilege(row: Node, index: number): void {
    const { desc, type } = this.privallegeListData[index]!;
    const label = row.getChildByName('lbl_privallege')!;
    const grew = type === privilegeShowType.up;
    NodeTool.setLabel(label, desc);
    label.color = grew ? GREW : PLAIN;
    NodeTool.setActivity(row.getChildByName('nd_up'), grew);
    NodeTool.setActivity(row.getChildByName('nd_up_point'), grew);
    NodeTool.setActivity(row.getChildByName('nd_add'), type === privilegeShowType.add);
    NodeTool.setActivity(row.getChildByName('nd_add_point'), !grew);
  }

  onReward(row: Node, index: number): void {
    const { id, cnt } = this.data!.reward[index]!;
    const icon = row.getChildByName('sp_icon')!;
    showGood(row, { id, cnt }, this.retainer, 62);
    const effectType = warehouseConfigTable.get(id)?.effectType ?? -1;
    onTap(icon, () => TipUI.show({ target: icon, data: { id, effectType } }), this);
  }

  private async claim(): Promise<void> {
    const { nobleLv } = this.data!;
    if (nobleLv > nobleControl.nobleLv) toast.show('贵族等级不足，无法领取');
    else if (nobleControl.getNobleLv.includes(nobleLv)) toast.show('奖励已领取，请勿重复操作');
    else {
      const reply = await ask(this, () => socketSend.getNobleRewardData(nobleLv), {}, { silence: '', late: true });
      if (reply) this.onClaimed(reply);
    }
  }

  private onClaimed({ reward, nobleLv }: Message<'common', 'S2C_RET_NOBLE_LV_REWARD'>): void {
    const dialogData = { title: '贵族升级奖励', btnType: BtnType.COMMON };
    ManorRewardDialog.showUI({ propInfo: reward, dialogData });
    nobleControl.getNobleLv.push(nobleLv);
    nobleControl.updateNobleRedState();
    if (this.isValid) this.showClaim();
  }
}
