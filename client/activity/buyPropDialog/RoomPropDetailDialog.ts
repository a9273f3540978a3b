import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';

declare global {
  interface Doors {
    RoomPropDetailDialog?: typeof RoomPropDetailDialog;
  }
}

const SCORE_CARD = 100;

/** Explains the title-score card. */
export class RoomPropDetailDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].buyPropDialog.prefab.roomPropDetailDialog;
  @bind(Node) btn_close!: Node;
  @bind(Node) icon!: Node;
  @bind(Label) lab_title!: Label;
  @bind(Label) lab_title_copy!: Label;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.lab_title_copy.string = '30%加成卡';
    this.lab_title.string = '使用后，可使获得的头衔分数加30%，经典玩法和体力赛同时生效，自动使用。';
    showGood(this.icon, { id: SCORE_CARD }, this.retainer, 110);
  }
}

apc.defineVar('RoomPropDetailDialog', RoomPropDetailDialog);
