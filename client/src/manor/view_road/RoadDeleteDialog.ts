import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { buildingConfigTable } from '../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { ManorMapRoadID } from '../core/map/config/ManorMapTileConfig.ts';
import { ManorEditMode, type TileMode } from '../core/map/mods/edit_mode/modes.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';

const ROAD = 1;
const SIDEWALK = 2;

/** Removes all roads or all sidewalks. */
export class RoadDeleteDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_road.view.roadDelete_dialog.RoadDeleteDialog;

  declare extra: { mod: TileMode };

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_sure!: Node;
  @bind(Label) lbl_tips!: Label;

  private get mode(): TileMode {
    return this.extra.mod;
  }
  private get isSidewalk(): boolean {
    return this.mode === ManorEditMode.SidewalkEditMode;
  }

  override onInit(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_sure, () => this.onClickClearRoad(), this);
    if (this.isSidewalk) this.lbl_tips.string = '你确定要删除所有人行道吗？';
  }

  async onClickClearRoad(): Promise<void> {
    toast.show(await this.clear());
    this.ui_director?.close(this);
  }

  /** Returns the message for the player. */
  private async clear(): Promise<string> {
    const { road, view } = farm.map!;
    const editor = view!.emm!.editor(this.mode)!;
    const kind = this.isSidewalk ? SIDEWALK : ROAD;
    const cells = [...road.map].flatMap(([m, row]) =>
      [...row].flatMap(([n, id]) => (buildingConfigTable.isRoadID(id) === kind ? [{ m, n }] : [])),
    );
    if (cells.length === 0) return '没有可清除道路';
    for (const { m, n } of cells) editor.paint(m, n, ManorMapRoadID.Broken);
    if (await editor.save()) return '清除完成';
    editor.restore();
    return '存储地形数据失败，请重试';
  }
}

skipManager.registerForUILayer(SkipID.RoadDeleteDialog, RoadDeleteDialog);
