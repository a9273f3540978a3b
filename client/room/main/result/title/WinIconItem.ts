import { bind, Label, Node } from '#engine';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import type { Message } from '#protocol/messages.ts';
import { rData } from '../../tableinfo/RData.ts';
import '../resultEvents.ts';

type Entry = Message<'common', 'S2C_ENDGAME_WIN_INFO'>['bonusInfo'][number];
/** `isEy`: the icon is on the panel of the stamina challenge, whose times are seconds since 1970, not seconds left. */
export type Bonus = Pick<Entry, 'type' | 'percentage'> & Partial<Entry> & { isEy?: boolean };

const percent =
  (name: string) =>
  (value: number): string =>
    `${name}${value}%`;

const CAPTIONS: Readonly<Record<number, (value: number) => string>> = {
  1: percent('场次'),
  2: percent('连胜'),
  3: percent('头衔'),
  4: percent('组合'),
  5: (value) => `印记+${value}`,
  6: (value) => `印记+${value}`,
  7: (value) => `春天${value}`,
  8: percent('组合'),
  10: percent('道具'),
  11: percent('道具'),
  12: percent('道具'),
  13: () => '保护卡',
  14: () => '免50%',
  15: () => '保护卡',
  16: () => '保段卡',
  17: percent('月卡'),
  18: percent('季卡'),
  19: percent('道具'),
  20: percent('周卡'),
  21: percent('贵族'),
};
const TIMED = [10, 11, 13, 14];
const LAST_PICTURE = 21;
const WIN_INK = 0xbf4c0e;
const LOSS_INK = 0x4a6295;
/** Time until a stamina icon has stopped moving. */
const REST_SECONDS = 1;

/** Icon of one bonus in the strip of a result panel. */
export class WinIconItem extends XComponent {
  @bind(Node) nodeWinIcon!: Node;
  @bind(Label) label!: Label;
  index = 0;
  data: Bonus | null = null;
  /** When the card expires, in seconds since 1970; 0 for never. */
  private endTime = 0;

  override onLoad(): void {
    super.onLoad();
    NodeTool.onTouchEndWithAudio(this.node, this.onTap, this);
    this.retainer.on('END_SCROLL', this.tellTime, this);
  }

  setIndex(index: number): void {
    this.index = index;
  }

  initData(data: Bonus): void {
    const { type, percentage, time = 0, isEy = false } = data;
    this.data = data;
    this.endTime = TIMED.includes(type) && time > 0 ? (isEy ? time : serverSeconds() + time) : 0;
    this.label.string = CAPTIONS[type]?.(percentage) ?? '';
    this.label.outline = null;
    if (!isEy) this.label.node.color = rData.resultScoreInfo.isWin ? WIN_INK : LOSS_INK;
    void this.loadPicture(data);
  }

  private async loadPicture(data: Bonus): Promise<void> {
    const { sp } = data.type <= LAST_PICTURE ? await ModLoadAsset.getWinIcon(this.retainer, data.type) : { sp: null };
    if (!this.isValid || this.data !== data) return;
    if (sp) NodeTool.setSpriteFrame(this.nodeWinIcon, sp);
    const { width } = this.nodeWinIcon;
    if (data.isEy) this.node.scale = 70 / width;
    else this.nodeWinIcon.scale = 60 / width;
    this.label.fontSize = data.isEy ? 24 : 20;
  }

  private onTap(): void {
    if (this.data) events.emit('CLICK_WIN_ICON', this.data.type, this.node.toWorld(), this.data.percentage);
  }

  /** False when the icon is scrolled out of the strip, or back in the object pool. */
  private get isInView(): boolean {
    const view = this.node.parent?.parent;
    if (!view) return false;
    const { x } = view.toLocal(this.node.toWorld());
    return Math.abs(x - (0.5 - view.anchorX) * view.width) <= view.width / 2;
  }

  private tellTime(): void {
    if (this.endTime === 0) return;
    const tell = (): void => {
      if (this.isInView) events.emit('SHOW_BUBBLE_TIME_LIMIT', this.endTime, this.node.toWorld());
    };
    if (this.data?.isEy) this.scheduleOnce(tell, REST_SECONDS);
    else tell();
  }
}
