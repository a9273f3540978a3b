// A small panel that explains an item, a skin or a privilege next to the point where the player tapped it.

import { bind, Node, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UILayer } from '#client/framework/ui/UILayer.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { ConfigMgr } from '../../../config/ConfigMgr.ts';
import { manorPrivilegeHelper } from '../privilege/ManorPrivilegeHelper.ts';
import { skipManager } from '../skip/SkipManager.ts';

declare global {
  interface ApcMembers {
    TipType: typeof TipType;
  }
  interface Doors {
    TipUI?: typeof TipUI;
  }
}

export enum TipType {
  PROP = 'prop',
  /** No tip. */
  Other = 'other',
  Dress = 'dress',
  Privilege = 'privilege',
}

export interface TipInfo {
  /** The tapped node. */
  target: Node;
  /** By default an item, if one with this id exists. */
  type?: TipType;
  /** `effectType` as in the table of items; `type` as in the server's messages about skins. */
  data: { id: number; effectType?: number; type?: number };
  /** Places the panel lower. */
  reserver?: boolean;
  /** Called after the player has followed the button. */
  checkCb?: () => void;
}

const ABOVE_DIALOGS = 110;
const LOWER = 200;
const NO_EFFECT = -1;

export class propTip extends UILayer {
  static override PrefabRoute = R['manor-otherPre'].view_common.view.propTips.propTip;

  override speicalZIndex = zIndex.UIDialog + ABOVE_DIALOGS;
  @bind(Node) mask!: Node;

  override onInit(): void {
    const { type, data } = this.extra as Required<TipInfo>;
    const panel = this.node.getChildByName(type)!;
    panel.active = true;
    const { name, text } = textsOf(type, data);
    NodeTool.setLabel(panel.getChildByName('lbl_name'), name);
    NodeTool.setLabel(panel.getChildByName('lbl_desc'), text);
    const { effectType = NO_EFFECT } = data;
    const check = panel.getChildByName('btn_check')!;
    check.active = effectType !== NO_EFFECT && Boolean(skipManager);
    onTap(check, () => this.check(effectType), this);
    NodeTool.onTouchEnd(this.mask, this.close, this);
    panel.layout!.updateLayout();
    this.place(panel);
    panel.scale = 0.8;
    tween(panel).to(0.12, { scale: 1 }, { easing: 'backOut' }).start();
  }

  /** Above the tapped node, but within the screen. */
  private place(panel: Node): void {
    const { target, reserver } = this.extra as TipInfo;
    const { width, height } = ui.stage;
    const { x, y } = this.node.toLocal(target.toWorld());
    const aside = (width - panel.width) / 2;
    panel.x = Math.min(Math.max(x, -aside), aside);
    panel.y = Math.max(Math.min(y, height / 2 - panel.height), -height / 2) - (reserver ? LOWER : 0);
  }

  private async check(effectType: number): Promise<void> {
    const { data, checkCb } = this.extra as TipInfo;
    await skipManager.skipFormSkipSubType(effectType, { selectId: data.id });
    checkCb?.();
    this.close();
  }

  private close(): void {
    this.ui_director?.close(this);
  }
}

function textsOf(type: TipType, { id, type: kind = GoodKind.Item }: TipInfo['data']): { name: string; text: string } {
  if (type === TipType.Privilege) {
    const helper = manorPrivilegeHelper;
    const { effectName = '', effectDec = '', effectValue = 0 } = helper?.getPrivilegeInfoFormPid(id) ?? {};
    const value = helper?.getChangeNumFormPid(id, Math.abs(effectValue)) ?? '';
    return { name: effectName, text: effectDec.replace('{0}', value) };
  }
  const { name = '', write } = ConfigMgr.getConfigInfo(type === TipType.Dress ? kind : GoodKind.Item, id);
  return { name, text: write };
}

export const TipUI = {
  show(info: TipInfo): void {
    const isItem = farm.player?.warehouse.isPropId(info.data.id);
    const type = info.type ?? (isItem ? TipType.PROP : TipType.Other);
    if (type !== TipType.Other) void ui.waitsOpen(propTip, { ...info, type });
  },
};

apc.defineVar('TipUI', TipUI);
apc.defineVar('TipType', TipType);
