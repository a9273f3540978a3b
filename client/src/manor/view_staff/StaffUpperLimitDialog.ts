import { bind, Label, Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { ManorBuildingCat } from '../core/map/mods/builder/view/buildRules.ts';
import { ManorBuildSelectView } from '../core/map/mods/builder/view/ManorBuildSelectView.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';

export enum StaffType {
  /** Too few people. */
  StaffCount,
  /** The population limit is too low. */
  StaffCountMax,
}

interface Extra {
  type: StaffType;
  /** The required number. */
  count: number;
  /** Called when the player follows the button. */
  callBack?: () => void;
}

const TEXTS = {
  [StaffType.StaffCount]: {
    title: '人口数量不足',
    need: '需要增加人口至',
    hint: '修建房屋建筑来提升人口上限',
    category: ManorBuildingCat.Living,
  },
  [StaffType.StaffCountMax]: {
    title: '达到人口上限了',
    need: '需要增加人口上限至',
    hint: '修建社区建筑来提升人口上限',
    category: ManorBuildingCat.Community,
  },
} as const;
const BUILDING_SIZE = 92;

/** More people or a higher population limit are needed. Leads to the buildings that provide them. */
export class StaffUpperLimitDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_staff.view.StaffUpperLimitDialog.StaffUpperLimitDialog;

  declare extra: Extra;

  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_desc1!: Label;
  @bind(Label) lbl_desc3!: Label;
  @bind(Label) lbl_num!: Label;
  @bind(Node) icon_people!: Node;
  @bind(Node) icon_build!: Node;
  @bind(Node) btn_show!: Node;
  @bind(Node) btn_close!: Node;

  private get order(): Extra {
    return this.extra;
  }

  override onInit(): void {
    const { title, need, hint, category } = TEXTS[this.order.type];
    this.lbl_title.string = title;
    this.lbl_desc1.string = need;
    this.lbl_desc3.string = hint;
    this.lbl_num.string = String(this.order.count);
    NodeTool.setActivity(this.icon_people.getChildByName('max'), this.order.type === StaffType.StaffCountMax);
    void showPicture(this.icon_build, this.loadIcon(category), BUILDING_SIZE);
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_show, () => this.showMenu(category), this);
  }

  private async loadIcon(category: ManorBuildingCat): Promise<SpriteFrame | null> {
    const route = R['manor-res'].intoRes(SpriteFrame, 'buildIcon', 'typeIcon', String(category));
    return (await this.retainer.load(route)).value ?? null;
  }

  private async showMenu(category: ManorBuildingCat): Promise<void> {
    const { callBack } = this.order;
    this.onClickClose();
    await showBuildMenu(category);
    callBack?.();
  }
}

/** Opens a category of the build menu. Closes other screens first. */
export async function showBuildMenu(category: ManorBuildingCat): Promise<void> {
  const menu = ui.get(ManorBuildSelectView);
  if (menu) {
    menu.switchCat(category);
    return;
  }
  await farm.player?.exitAllMode();
  void farm.map?.view?.emm?.enterItemSelectMode(category, true);
}

skipManager.registerForUILayer(SkipID.StaffUpperLimitDialog, StaffUpperLimitDialog);
