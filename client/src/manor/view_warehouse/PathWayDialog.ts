import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { nextFrame } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { SHORT } from '#client/kit/style.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { WarehouseID } from '#protocol/items.ts';
import { Scene } from '#protocol/numbers.ts';
import { explainOnTap } from '../../common/showGood.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { FeatureOpenID } from '../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { itemPathConfigTable } from '../../generated/ItemPathConfigTable/ItemPathConfigTable.ts';
import { manorLevelConfigTable } from '../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { loadPrivilegeIcon } from '../core/privilegeIcon.ts';
import { SkipID } from '../core/skip/SkipManager.ts';
import { ManorTaskTarget } from '../core/task/ManorTask.ts';
import { jumpTo, type Way } from '../core/task/taskJump.ts';
import { InsufficientCashDialog } from './InsufficientCashDialog.ts';
import { buyGoods } from './trade.ts';
import { WarehouseDialog } from './WarehouseDialog.ts';

declare global {
  interface Doors {
    PathWayDialog?: typeof PathWayDialog;
  }
}

/** Called when the player follows a way to an item. */
export type Leave = (skipType: number, skip: number) => void;

interface Wish {
  id: number;
  cnt: number;
  callBack?: Leave;
  completeCb?: () => void;
}

const FOR_GOLD = 19;
/** Targets that open a screen. */
const SCREENS: readonly number[] = [ManorTaskTarget.UI, ManorTaskTarget.Production, ManorTaskTarget.Build];
const PICTURES = { item: 96, path: 70 } as const;

/** True if one of these buildings exists. Outside the farm the map is unknown, so every way is open. */
const has =
  (...types: readonly number[]) =>
  (): boolean =>
    !farm.map || types.some((type) => farm.map!.getItemsByType(type).length > 0);
const opens = (feature: FeatureOpenID) => (): boolean => farm.manor?.featureMgr.isFeatureOpen(feature).ok === true;

/** Conditions of ways that are not always available. */
const OPEN: Readonly<Record<number, () => boolean>> = {
  1: has(BuildingID.Farmland),
  2: has(BuildingID.Market),
  3: opens(FeatureOpenID.Friend),
  4: has(BuildingID.FeedFactory),
  5: has(BuildingID.DairyFarm),
  6: has(BuildingID.ChickenFarm),
  7: has(BuildingID.SheepFarm),
  8: has(BuildingID.Goods),
  9: has(BuildingID.SheepFarm, BuildingID.ChickenFarm, BuildingID.DairyFarm),
  14: opens(FeatureOpenID.Rank),
  15: opens(FeatureOpenID.Pass),
  16: has(BuildingID.Goods),
  18: opens(FeatureOpenID.Dress),
};

/** Ways to get an item, with buttons that lead there. */
export class PathWayDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_pathWay.view.PathWayDialog;

  declare extra: Wish;
  @bind(Node) btn_close!: Node;
  @bind(Node) nd_item!: Node;
  @bind(Label) lbl_num!: Label;
  @bind(List) list!: List;
  private paths: readonly number[] = [];

  private get wish(): Wish {
    return this.extra;
  }
  private get missing(): number {
    return this.wish.cnt - (farm.player?.warehouse.get(this.wish.id).count ?? 0);
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    const { id, cnt } = this.wish;
    // Subtracts the experience of earlier levels, as everywhere on the farm.
    const past = id === WarehouseID.ManorExp ? manorLevelConfigTable.getToltalExp((farm.player?.lv ?? 1) - 1) : 0;
    this.lbl_num.string = `${cnt - this.missing - past}/${cnt - past}`;
    if (this.missing > 0) this.lbl_num.node.color = SHORT;
    showGood(this.nd_item, { id }, this.retainer, PICTURES.item);
    explainOnTap(this.nd_item, { id });
    this.paths = (warehouseConfigTable.get(id)?.pathId ?? []).filter((path) => OPEN[path]?.() ?? true);
  }
  override onOpen(): void {
    this.list.numItems = this.paths.length;
  }

  onIteListRender(row: Node, index: number): void {
    const path = itemPathConfigTable.get(this.paths[index]!);
    if (!path) return;
    const { pathId, pathName, pathDec, pathIcon } = path;
    const child = (name: string): Node => row.getChildByName(name)!;
    NodeTool.setLabel(child('lbl_title'), pathName);
    NodeTool.setLabel(child('lbl_desc'), pathDec);
    void showPicture(child('icon'), loadPrivilegeIcon(this.retainer, pathIcon), PICTURES.path);
    const isForGold = pathId === FOR_GOLD;
    child('btn_buy').active = isForGold;
    child('btn_go').active = !isForGold;
    const price = this.missing * (warehouseConfigTable.get(this.wish.id)?.goldValue ?? 0);
    NodeTool.setLabelForChild(child('btn_buy'), Math.max(0, price));
    onTap(child('btn_buy'), () => this.buy(price));
    onTap(child('btn_go'), () => this.go(path));
  }

  private async go(path: Way): Promise<void> {
    const open = ui.getDialogs();
    const leave = (): void => {
      this.wish.callBack?.(path.skipType, path.skip);
      if (this.isValid) this.onClickClose();
      // For a target on the map, close all dialogs.
      if (game.SCENE === Scene.Farm && path.skipType !== Number(ManorTaskTarget.UI)) ui.closeAs(UIDialog, open);
    };
    // Close the dialogs first if the jump takes long, or if it may open a screen that is still open.
    const isSure = game.SCENE !== Scene.Farm || SCREENS.includes(path.skipType);
    if (isSure) {
      leave();
      // Closed screens count as open until the end of the frame.
      await nextFrame();
    }
    const gone = await jumpTo(path);
    if (!gone.ok) toast.show(String(gone.err));
    else if (!isSure) leave();
  }

  private async buy(price: number): Promise<void> {
    if (price > (farm.player?.warehouse.Gold ?? 0)) {
      InsufficientCashDialog.showUI(WarehouseID.Gold);
      return;
    }
    // The player may have got enough of it meanwhile.
    const errCode = this.missing > 0 ? await buyGoods([{ id: this.wish.id, cnt: this.missing }]) : 0;
    if (errCode === undefined) return;
    if (errCode === 0) {
      this.wish.completeCb?.();
      toast.show('购买成功!');
    } else if (errCode === 1) {
      toast.show('仓库空间不足，请扩容仓库或售出仓库物品!');
      this.wish.callBack?.(ManorTaskTarget.UI, SkipID.WarehouseDialog);
      const warehouse = ui.get(WarehouseDialog);
      if (warehouse) warehouse.show();
      else void ui.waitsOpen(WarehouseDialog);
    } else if (errCode === 2) toast.show('物品不足!');
    ui.close(this);
  }
}

export const PathWayDialogUI = {
  show: (id: number, cnt: number, callBack?: Leave, completeCb?: Wish['completeCb']): Promise<UILayer | null> =>
    ui.waitsOpen(PathWayDialog, { id, cnt, callBack, completeCb }),
};

apc.defineVar('PathWayDialog', PathWayDialog);
