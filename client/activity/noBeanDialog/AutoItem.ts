import { bind, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { setSafeBoxLabel } from '#client/src/common/mod/functions/amounts.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { reportOffer, watchFor } from '#client/src/common/watchVideo.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { Scene, HandReward } from '#protocol/numbers.ts';
import { DailyGiftDt } from '../dailyGift/DailyGiftData.ts';
import { SafeBoxDialog } from '../safeBoxDialog/SafeBoxDialog.ts';

export enum Rescue {
  SafeBox = 1,
  Video,
  DailyOffer,
}

interface Cell {
  type: Rescue;
  writetxt: string;
  iconspf: SpriteFrame | null;
  count: number;
}

const CAPTIONS = { [Rescue.SafeBox]: '存取豆', [Rescue.Video]: '看视频领豆', [Rescue.DailyOffer]: '每日特惠' };
export const SCENE = '豆豆不足';
const MOST_SHOWN = 5000;
const VIDEO = 2;
const DAILY_OFFER = 7;

/** A button that leads to beans: from the safe box, for a video, or by the daily offer. */
export class AutoItem extends XComponent {
  @bind(Sprite) icon!: Sprite;
  @bind(Label) write_label!: Label;
  @bind(Node) btn_func!: Node;
  @bind(Node) finishMask!: Node;
  @bind(Node) countNode!: Node;
  nowtype = Rescue.SafeBox;
  private cell: Cell | null = null;
  /** Guards against a second tap, because a video may end at once. */
  private readonly guard = new TapGuard();

  override onLoad(): void {
    onTap(this.btn_func, (tap) => this.guard.run(() => this.act(), tap), this);
    this.retainer.on('SAFEBOX_OPERATION_SUCCESS', this.onSafeBox, this);
  }

  init(cell: Cell): void {
    const { type, writetxt, iconspf, count } = (this.cell = cell);
    this.nowtype = type;
    this.write_label.string = writetxt;
    this.icon.spriteFrame = iconspf;
    const isVideo = type === Rescue.Video;
    this.btn_func.active = !isVideo || count > 0;
    this.finishMask.active = !this.btn_func.active;
    this.countNode.active = isVideo && this.btn_func.active && count <= MOST_SHOWN;
    NodeTool.setLabelForChild(this.countNode, count);
    NodeTool.setLabelForChild(this.btn_func, CAPTIONS[type]);
    if (isVideo && this.btn_func.active) reportOffer(SCENE);
  }

  private onSafeBox(beans: number): void {
    if (this.nowtype === Rescue.SafeBox) this.write_label.string = setSafeBoxLabel(beans);
  }

  private async act(): Promise<void> {
    if (this.nowtype === Rescue.SafeBox) void ui.waitsOpen(SafeBoxDialog);
    else if (this.nowtype === Rescue.DailyOffer) openDailyOffer();
    else {
      const hasBeans = await watchForBeans();
      events.emit('FLESH_TITLE');
      if (hasBeans && this.isValid) this.init({ ...this.cell!, count: this.cell!.count - 1 });
    }
  }
}

function openDailyOffer(): void {
  const { parentPath, selfPath, bundleName, inParentIndex } = DailyGiftDt.cfg_btnList.get(DAILY_OFFER)!.resInfo;
  void ui.waitsOpen(parentPath!, { bundleName, path: selfPath, index: inParentIndex });
}

/** True if the player got beans. */
export async function watchForBeans(): Promise<boolean> {
  const { dotName } = DotData;
  const isInRoom = game.SCENE === Scene.Room;
  const { gametype } = table;
  void Dot.pickDot(dotName.click_roomFreeCoin_getfree, '', { gameType: gametype });
  const onShow = (): void => void Dot.pickDot(dotName[isInRoom ? 'freeCoin_room_click_tv' : 'freeCoin_hall_click_tv']);
  const way = await watchFor(SCENE, DotDateTask.roomfreeCoin, onShow);
  if (way === null) return false;
  const scene = isInRoom ? 'room' : 'hall';
  const how = way === VIDEO ? 'tv' : 'share';
  void Dot.pickDot(dotName[`freeCoin_${scene}_finish_${how}` as const]);
  return Boolean(await ask(watchForBeans, socketSend.getAddReward(gametype, HandReward.Beans, way - 1)));
}
