import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ModLoadAsset } from '../../common/mod/ModLoadAsset.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import {
  type BuildEntry,
  BuildState,
  entriesOf,
  isOpen,
  ManorBuildingCat,
  shortageOf,
} from '../core/map/mods/builder/view/buildRules.ts';
import { showBuildMenu } from './StaffUpperLimitDialog.ts';

const HINTS = {
  [ManorBuildingCat.Living]: '新房屋建好后，居民就会搬来',
  [ManorBuildingCat.Community]: '居民住满了，社区建筑能让更多人搬来',
} as const;
const BUILDING_SIZE = 100;

interface Next {
  category: keyof typeof HINTS;
  entry: BuildEntry | undefined;
}

/** The next building for more population: a house, or a community building if the population limit is reached. */
function nextBuilding(): Next {
  const houses = entriesOf(ManorBuildingCat.Living);
  const open = houses.filter(isOpen);
  const isFull = open.length > 0 && open.every((house) => shortageOf(house) === 'room');
  if (isFull) return { category: ManorBuildingCat.Community, entry: entriesOf(ManorBuildingCat.Community)[0] };
  return { category: ManorBuildingCat.Living, entry: open.find((house) => shortageOf(house) !== 'room') ?? houses[0] };
}

/** Explains how to get more population, and leads to the next building. */
export class RecruitView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_plant.view.recruitView.RecruitView;

  @bind(Label) lbl_staffCount!: Label;
  @bind(Label) lbl_hint!: Label;
  @bind(Label) lbl_next!: Label;
  @bind(Node) sp_next!: Node;
  @bind(Node) btn_recruit!: Node;
  @bind(Node) btn_close!: Node;

  override onInit(): void {
    const { category, entry } = nextBuilding();
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_recruit, () => this.go(category), this);
    this.lbl_hint.string = HINTS[category];
    if (entry) this.name(entry);
    this.echo(() => {
      const { nowStaffCount = 0, maxStaffCount = 0 } = farm.player?.staff ?? {};
      this.lbl_staffCount.string = `庄园人数：${nowStaffCount}/${maxStaffCount}`;
    });
  }

  private name({ row, unlockLv, ...entry }: BuildEntry): void {
    const isAll = entry.state === BuildState.UpToLimit;
    this.lbl_next.string = isAll
      ? '已全部建成'
      : isOpen(entry)
        ? `现在可建${row.name}`
        : `庄园${unlockLv}级可建${row.name}`;
    const loading = ModLoadAsset.loadBuildingsImg(this.retainer, row.type, 'buildSelectInfo');
    void showPicture(
      this.sp_next,
      loading.then(({ value }) => value ?? null),
      BUILDING_SIZE,
    );
  }

  private go(category: ManorBuildingCat): void {
    this.onClickClose();
    void showBuildMenu(category);
  }
}
