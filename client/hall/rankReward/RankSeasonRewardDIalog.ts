import { bind, bindAll, Label, type Node, Node as NodeType } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { Grade } from '#client/src/common/mod/labels.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { logger } from '#engine/log.ts';

const log = logger('lobby');

declare global {
  interface ApcMembers {
    RankSeasonRewardDIalog: typeof RankSeasonRewardDIalog;
  }
}

const BEANS = 1;
const COUPONS = 2;

/** The ranked season's reward for each grade. The lobby has loaded the data. */
export class RankSeasonRewardDIalog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].rankRewardDialog.prefab.rankSeasonRewardDialog;

  @bind(NodeType) btn_close!: Node;
  @bind(Label) season_label!: Label;
  @bind(Label) season_label_bg!: Label;
  @bind(Label) date_label!: Label;
  @bind(Label) detail_label!: Label;
  /** From the highest grade down. */
  @bindAll(NodeType) items!: Node[];
  @bind(NodeType) grade_icon!: Node;
  @bind(Label) grade_label!: Label;
  @bind(Label) star_label!: Label;

  override onInit(): void {
    const { season, date, tips } = ModData.seasonInfo;
    onTap(this.btn_close, this.onClickClose, this);
    this.season_label.string = this.season_label_bg.string = `斗地主排位赛 S${season || 1} 赛季`;
    this.date_label.string = date;
    this.detail_label.string = tips;
  }

  override onOpen(): void {
    this.items.forEach((row, index) => this.fillRow(row, ModData.seasonInfo.reward[index] ?? []));
    void this.showOwnGrade();
  }

  private fillRow(row: Node, rewards: readonly { rtp: number; bouns: number }[]): void {
    const [coins, coupons] = ['coin_label', 'fuquan_label'].map((name) => row.getChildByName(name)?.label);
    if (!coins || !coupons) {
      log.error('请检查节点是否存在label组件');
      return;
    }
    for (const { rtp, bouns } of rewards) {
      if (Number(rtp) === BEANS) coins.string = calcCoinUnit(bouns);
      else if (Number(rtp) === COUPONS) coupons.string = String(bouns);
    }
  }

  private async showOwnGrade(): Promise<void> {
    const { grade, grade_sub, star } = user.grade;
    if (grade < 1) return;
    const name = Object.values(Grade)[grade - 1] ?? '';
    this.grade_label.string = name + (ModData.subGradeNum[grade - 1]?.[grade_sub - 1] ?? '');
    this.star_label.string = `x ${star}`;
    const picture = await ModLoadAsset.getSmallGrade(this.retainer, grade);
    if (this.isValid) NodeTool.setSpriteFrame(this.grade_icon, picture);
  }
}

apc.defineVar('RankSeasonRewardDIalog', RankSeasonRewardDIalog);
