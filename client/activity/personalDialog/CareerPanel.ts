import { bind, bindAll, Label, Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { getPosXByLevel, getScaleByLevel, matchTitleLevelBg } from '#client/src/common/mod/functions/rooms.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import type { WebPayload } from '#protocol/webApi.ts';

type Info = WebPayload<'VizWx.getInfo'>;

const NAME_WIDTH = 100;
const NAME_HEIGHT = 42;

/** Percent, rounded up. `toFixed` removes rounding errors: 0.07 is 7, not 8. */
const percentUp = (rate: number): number => Math.ceil(Number((rate * 100).toFixed(6)));

/** A player's record in the card game. */
export class CareerPanel extends XComponent {
  @bind(Label) lbl_total!: Label;
  @bind(Label) lbl_rate!: Label;
  @bind(Label) lbl_streak!: Label;
  @bind(Node) sp_grade!: Node;
  @bind(Node) sp_gradeName!: Node;
  @bind(Node) sp_subGrade!: Node;
  @bind(Node) btn_title!: Node;
  @bind(Node) sp_titleBadge!: Node;
  @bind(Node) sp_titleName!: Node;
  /** Numbers of springs, wins, doubles and bombs. */
  @bindAll(Node) nd_feats!: Node[];

  override onLoad(): void {
    super.onLoad();
    const openRules = (): void => {
      void ui.waitsOpen(apc.TitleRulesDialog, { openNum: 0 });
    };
    onTap(this.btn_title, openRules, this);
  }

  show({ totalPlay, winRate, topconwin, grade, titleLevel }: Info['userinfo'], feats: Info['playinfo']): void {
    this.lbl_total.string = calcCoinUnit(totalPlay);
    this.lbl_rate.string = String(percentUp(winRate));
    this.lbl_streak.string = calcCoinUnit(topconwin);
    [feats.spring, feats.win, feats.bouns, feats.boom].forEach((count, at) => {
      const label = this.nd_feats[at]!.getChildByName('count_label');
      NodeTool.setLabel(label, count < 0 ? '' : `x ${calcValueZh(count)}`);
    });
    this.showGrade(grade);
    this.showTitle(titleLevel);
  }

  private showGrade([grade, sub]: readonly number[]): void {
    if (!grade) return;
    const art = (name: string): Promise<SpriteFrame | null> => this.load(R.common.intoRes(SpriteFrame, 'grade', name));
    void showPicture(this.sp_grade, art(`grade_emblem_${grade}`), 130);
    void showPicture(this.sp_gradeName, art(`grade_plate_${grade}`), 140);
    this.sp_subGrade.active = Boolean(sub) && grade < 7;
    if (this.sp_subGrade.active) void showPicture(this.sp_subGrade, art(`grade_sub_${grade}_${sub}`), 50);
  }

  private showTitle(level: number): void {
    const band = matchTitleLevelBg(level);
    const badge = R.common.intoRes(SpriteFrame, 'title/texture/badge', `titlebadge_00${band + 1}`);
    const board = this.load(badge);
    const name = ModLoadAsset.getTitleName(level, this.retainer);
    void showPicture(this.sp_titleBadge, board, 176);
    // The name is white, so it is shown only together with its board.
    const word = Promise.all([name, board]).then(([frame]) => frame);
    const { sp_titleName } = this;
    void showPicture(sp_titleName, word, NAME_WIDTH).then((isShown) => {
      // Scales short names so that all names have the same font size.
      if (isShown) sp_titleName.scale = (NAME_HEIGHT * getScaleByLevel(level)) / sp_titleName.height;
    });
    this.sp_titleName.x = getPosXByLevel(level);
  }

  private async load(route: AssetRoute<SpriteFrame>): Promise<SpriteFrame | null> {
    return (await this.retainer.load(route)).value ?? null;
  }
}
