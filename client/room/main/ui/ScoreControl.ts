import { bind, bindAll, Label, Node, RichText, type SpriteFrame, stopTweens, tween } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import { coverScreen } from '../chat/coverScreen.ts';
import { hear } from '../hear.ts';
import { rData } from '../tableinfo/RData.ts';

/** Sources of title score, by type. */
const SOURCES = ['', '压制', '加倍', '超级加倍', '顺子', '连对', '飞机', '炸弹', '三带'];
const INK = { word: '#4b5944', score: '#3db181', missing: '#ff6a42' };
const paint = (color: string, text: string | number): string => `<color=${color}>${text}</color>`;
/** Height of a gain above the badge. */
const GAIN_Y = 6;
const STAY_SECONDS = { gain: 2, hint: 2, details: 3 };
const FADE_SECONDS = 0.1;

/** Title score in classic games: the score won in this hand, and the score that the next imprint still needs. */
export class ScoreControl extends XComponent {
  @bind(Label) lab_score!: Label;
  @bind(Node, 'room_score_bg') node_clickArea!: Node;
  /** List of where the score comes from. */
  @bind(Node) node_details!: Node;
  @bindAll(RichText, 'nd_rows') rows!: RichText[];
  @bind(RichText, 'score') missing!: RichText;
  @bind(Node) node_mask!: Node;
  @bind(Node) node_scoreTip!: Node;
  @bind(Node) node_nScoreTip!: Node;

  // The stamina challenge has hearts in place of the score.
  @bind(Node) node_point_clickArea!: Node;
  @bind(Node) node_power_clickArea!: Node;
  @bind(Node) point!: Node;
  @bind(Node) up_tip!: Node;
  @bind(Node) power_tip!: Node;
  /** The arrow at rest, and while it shows the missing score. */
  sp_point: SpriteFrame[] = [];

  override onLoad(): void {
    super.onLoad();
    hear(this, this.showGain, 'S2C_UPDATE_SCORE', 'S2C_EY_MODE_UPDATE_SCORE');
    hear(this, this.showScore, 'S2C_TITLE_INFO');
    hear(this, this.onStartGame, 'S2C_START_GAME');
    hear(this, this.showDetails, 'S2C_TITLE_SCORE');
    hear(this, () => NodeTool.setLabel(this.lab_score, 0), 'HIDE_RESULTPANEL', 'GO_NEXT');
    hear(this, this.closeAll, 'S2C_EY_ENDGAME_INFO');
    this.onTap(this.node_clickArea, this.onClickScore);
    this.onTap(this.node_point_clickArea, this.onClickPoint);
    this.onTap(this.node_power_clickArea, this.onClickPower);
    NodeTool.onTouchEnd(this.node_mask, () => fold(this.node_details), this);
  }

  override start(): void {
    this.showScore();
  }

  private onTap(area: Node, answer: () => void): void {
    const tapped = (): void => {
      if (rData.isEndGame || rData.gamePattern !== GamePattern.CLASSIC) return;
      playClickAudio();
      answer.call(this);
    };
    NodeTool.onTouchEnd(area, tapped, this);
  }

  private showScore(): void {
    NodeTool.setLabel(this.lab_score, rData.changeScoreInfo.score);
  }

  /** The badge adds a gain when its message has gone. */
  private showGain(): void {
    const { type, changeScore } = rData.changeScoreInfo;
    const source = SOURCES[type];
    if (!source) return;
    const tip = this.node_scoreTip;
    write(tip, `${source} +${changeScore}`);
    stopTweens(tip);
    Object.assign(tip, { active: true, opacity: 255, y: GAIN_Y });
    tween(tip)
      .delay(STAY_SECONDS.gain)
      .to(FADE_SECONDS, { opacity: 0 })
      .call(() => {
        tip.active = false;
        this.showScore();
      })
      .start();
  }

  /** Shows the score that the next imprint still needs. */
  private onStartGame(): void {
    if (rData.gamePattern !== GamePattern.CLASSIC) return;
    if (rData.isEyMode) {
      this.showMissing();
      tween(this.up_tip)
        .delay(STAY_SECONDS.hint)
        .call(() => this.closeMissing())
        .start();
      return;
    }
    const lacks = lackingScore();
    if (!lacks) return;
    const tip = this.node_nScoreTip;
    write(tip, `还需${lacks}分即可获得印记`);
    stopTweens(tip);
    tip.active = false;
    tween(tip)
      .delay(STAY_SECONDS.hint)
      .set({ active: true, opacity: 255 })
      .delay(STAY_SECONDS.hint)
      .to(FADE_SECONDS, { opacity: 0 })
      .set({ active: false })
      .start();
  }

  // Sources of the score

  private onClickScore(): void {
    this.closeMissing();
    fold(this.power_tip);
    if (!this.node_details.active) void socketSend.requestTitleScore();
  }

  private showDetails(): void {
    const { playScore, mulScore, supMulScore, ssScore, psScore, tsScore, bombScore, trioScore } =
      rData.titleDeltailInfo;
    const parts = [
      ['压制', playScore],
      ['加倍', mulScore + supMulScore],
      ['顺子', ssScore],
      ['连对', psScore],
      ['飞机', tsScore],
      ['炸弹', bombScore],
      ['三带', trioScore],
    ] as const;
    parts.forEach(([name, score], i) => {
      NodeTool.setRichText(this.rows[i], paint(INK.word, `${name}  `) + paint(INK.score, score));
    });
    const lacks = lackingScore();
    if (lacks !== undefined) {
      const [before, after] = ['距离获得印记还需 ', ' 分'].map((text) => paint(INK.word, text));
      NodeTool.setRichText(this.missing, `${before}${paint(INK.missing, lacks)}${after}`);
    }
    const box = this.node_details;
    stopTweens(box);
    Object.assign(box, { active: true, opacity: 255, scale: 1 });
    coverScreen(this.node_mask);
    tween(box).delay(STAY_SECONDS.details).to(0.2, { opacity: 0 }).set({ active: false }).start();
  }

  // The stamina challenge

  private onClickPoint(): void {
    fold(this.node_details);
    if (this.up_tip.active) this.closeMissing();
    else this.showMissing();
  }

  private onClickPower(): void {
    this.closeMissing();
    fold(this.node_details);
    const [lost = 0, most = 0] = ModData.eyInfo?.gameCount ?? [];
    if (this.power_tip.active) fold(this.power_tip);
    else unfold(this.power_tip, `再输${most - lost}局扣除一颗体力`);
  }

  private showMissing(): void {
    fold(this.power_tip);
    unfold(this.up_tip, `升印还差:${lackingScore()}分`);
    this.turnPoint(true);
  }

  private closeMissing(): void {
    fold(this.up_tip);
    this.turnPoint(false);
  }

  private turnPoint(isOpen: boolean): void {
    NodeTool.setSpriteFrame(this.point, this.sp_point[isOpen ? 1 : 0] ?? null);
  }

  private closeAll(): void {
    this.closeMissing();
    fold(this.power_tip);
    fold(this.node_details);
  }
}

/** Score that the player's next imprint still needs; undefined while the title is unknown. */
function lackingScore(): number | undefined {
  if (!rData.isEyMode) return rData.getTitleInfoByUid(user.uid!)?.lackScore;
  const [score = 0, needed = 0] = ModData.eyInfo?.tScores ?? [];
  return needed - score;
}

const write = (tip: Node, text: string): void => NodeTool.setLabel(tip.getChildByName('lab'), text);

function unfold(tip: Node, text: string): void {
  write(tip, text);
  stopTweens(tip);
  Object.assign(tip, { active: true, scale: 1 });
}

function fold(tip: Node): void {
  if (!tip.active) return;
  stopTweens(tip);
  tween(tip).to(FADE_SECONDS, { scale: 0 }).set({ active: false }).start();
}
