import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import BiReportMgr from '../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../framework/BI_report/BiReportName.ts';
import { ManorAudioID } from '../../../../audio/ManorAudioManager.ts';
import { hasRedPoint, ManorBuildingCat } from './buildRules.ts';
import { ManorBuildSelectView } from './ManorBuildSelectView.ts';

declare global {
  interface ApcMembers {
    ManorBuildTypeSelectView?: typeof ManorBuildTypeSelectView;
  }
}

/** Categories that can light the red point of the farm's build button. */
const TOLD = [ManorBuildingCat.Living, ManorBuildingCat.Farm, ManorBuildingCat.Factory, ManorBuildingCat.Community];

/** The six building categories. */
export class ManorBuildTypeSelectView extends UIDialog {
  static override PrefabRoute =
    R['manor-corePre'].map.mods.builder.view.manorBuildTypeSelectView.ManorBuildTypeSelectView;

  @bind(Node) btn_close!: Node;
  /** Children are named after their category. */
  @bind(Node) nd_types!: Node;

  static hasRedPoint(): boolean {
    return TOLD.some(hasRedPoint);
  }

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_build_exposure);
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    onTap(this.btn_close, this.onClickMask, this);
    for (const tile of this.nd_types.children) {
      const type = Number(tile.name);
      onTap(tile, () => this.openList(type), this);
      this.echo(() => (tile.getChildByName('redPoint')!.active = hasRedPoint(type)));
    }
  }

  /** The list covers the map. This menu opens again after it. */
  private async openList(type: number): Promise<void> {
    if (await ui.waitsOpen(ManorBuildSelectView, { type, back: () => this.show() })) this.hide();
  }

  override onClose(): void {
    farm.map?.view?.emm?.exitItemSelectMode();
  }
}

apc.defineVar('ManorBuildTypeSelectView', ManorBuildTypeSelectView);
