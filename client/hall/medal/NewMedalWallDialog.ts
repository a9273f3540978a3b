import { bind, Node, type SpriteFrame } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { MedalKindItem } from './MedalKindItem.ts';
import { MedalRuleDialog } from './MedalRuleDialog.ts';
import type { Medals } from './medalTexts.ts';

declare global {
  interface Doors {
    NewMedalWallDialog?: typeof NewMedalWallDialog;
  }
}

/** Seconds for which another player's medals are cached, and after which a closed wall drops the whole cache. */
const CACHE_SECONDS = 60;
const CLOSED_CACHE_SECONDS = 120;

/** A player's medals. It is a page that its parent fills. */
export class NewMedalWallDialog extends XComponent {
  @bind(List) list!: List;
  @bind(Node) btn_help!: Node;
  /** By kind of medal. */
  spr_medal: SpriteFrame[] = [];
  infoCache = new Map<number, { time: number; medals: Medals }>();
  _disableTime = 0;
  private uid = 0;
  private medals: Medals | null = null;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_help, this.onClickHelp, this);
  }

  override onDisable(): void {
    this._disableTime = serverNow();
  }

  async initData(uid: number): Promise<void> {
    this.uid = uid;
    if (this._disableTime > 0 && secondsSince(this._disableTime) > CLOSED_CACHE_SECONDS) this.infoCache.clear();
    this.show(null);
    const known = this.infoCache.get(uid);
    if (uid !== user.uid && known && secondsSince(known.time) <= CACHE_SECONDS) {
      this.show(known.medals);
      return;
    }
    const medals = await socketSend.getMedalWallInfo(uid);
    if (medals) this.infoCache.set(uid, { time: serverNow(), medals });
    if (!this.isValid || !this.node.activeInHierarchy || uid !== this.uid) return;
    if (medals) this.show(medals);
    else toast.show('数据获取失败，请重试');
  }

  private show(medals: Medals | null): void {
    this.medals = medals;
    this.list.numItems = medals?.hInfo.length ?? 0;
  }

  onMedalItemRender(row: Node, index: number): void {
    const { showInfo, type } = this.medals!.hInfo[index]!;
    const item = row.getComponent(MedalKindItem)!;
    item.setMedalIcon(index, this.spr_medal[index]!);
    item.initMDate(showInfo, type, index);
  }

  onClickHelp(): void {
    void ui.waitsOpen(MedalRuleDialog, this.medals?.rInfo ?? []);
  }
}

const secondsSince = (time: number): number => Math.floor((serverNow() - time) / 1000);

apc.defineVar('NewMedalWallDialog', NewMedalWallDialog);
