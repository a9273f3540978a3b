import { bind, Node, SpriteFrame, stopTweens, tween, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../tableinfo/RData.ts';

/** Skills that first play an animation of their own, with its length in seconds. */
const DELAYS: Readonly<Record<number, number>> = { 4003003: 1 };
const FROM_THE_RIGHT = 520;

/** Shows the card skills of a seat. They slide in beside it, each once in a hand. */
export class CardSetPlanting extends XComponent {
  @bind(Node) node_card!: Node;

  seatIndex = 0;
  _skillsArrCache: number[] = [];
  _skillsPlayedArrCache: number[] = [];
  _tweenState = false;
  private _startCachePos: Vec2 = { x: 0, y: 0 };

  insInit(): void {
    const { x, y } = this.node;
    this._startCachePos = { x, y };
    this.node.active = false;
  }

  /** A new skill starts at once and interrupts the one before it. */
  addSkills(): void {
    const waiting = [...this._skillsPlayedArrCache, ...this._skillsArrCache];
    const news = (rData.cardSkillsMap.get(this.seatIndex) ?? []).filter((skill) => !waiting.includes(skill));
    this._skillsArrCache.push(...news);
    void this.checkSkillPlay();
  }

  private async checkSkillPlay(): Promise<void> {
    const skill = this._skillsArrCache.shift();
    this._tweenState = skill !== undefined;
    if (skill === undefined) return;
    if (skill === 0) return this.checkSkillPlay();
    this._skillsPlayedArrCache.push(skill);
    const isLatest = newest(this, 'skill');
    const { value: picture } = await this.retainer.load(R.common.intoRes(SpriteFrame, 'cardSkill', String(skill)));
    if (!isLatest()) return;
    if (picture) NodeTool.setSpriteFrame(this.node_card, picture);
    this.slide(DELAYS[skill] ?? 0);
  }

  private slide(wait: number): void {
    const { node, _startCachePos: at } = this;
    stopTweens(node);
    Object.assign(node, { x: at.x + FROM_THE_RIGHT, y: at.y, opacity: 0 });
    tween(node)
      .delay(wait)
      .set({ active: true })
      .to(0.2, { x: at.x, opacity: 255 })
      .to(0.15, { x: at.x + 30 })
      .delay(1)
      .to(0.2, { opacity: 0 })
      .call(() => void this.checkSkillPlay())
      .start();
  }

  /** Prepares for a new hand. */
  runReset(): void {
    newest(this, 'skill');
    stopTweens(this.node);
    this.node.active = false;
    NodeTool.setSpriteFrame(this.node_card, null);
    this._skillsArrCache = [];
    this._skillsPlayedArrCache = [];
    this._tweenState = false;
  }
}
