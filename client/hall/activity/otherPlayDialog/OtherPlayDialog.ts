import { bind, instantiate, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { type GameEntry, jumpToGame, showGamePicture } from './gameEntries.ts';

declare global {
  interface ApcMembers {
    OtherPlayDialog: typeof OtherPlayDialog;
  }
}

/** The number of slots. Slots without a game announce one. */
const SLOTS = 6;

/** Our other games, which open in the host's app. */
export class OtherPlayDialog extends UIDialog {
  static override PrefabRoute = R['hall-assets'].otherPlay.otherPlayDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) nd_showArea!: Node;
  _listData: (GameEntry | null)[] = [];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this._listData = [...user.moreGame];
    while (this._listData.length < SLOTS) this._listData.push(null);
    const isMiniGame = isThisPfid([ChannelType.WechatGame]);
    this._listData.forEach((entry, index) => {
      const slot = this.nd_showArea.children[index] ?? this.addSlot();
      slot.active = isMiniGame || index === 0;
      if (isMiniGame && entry) this.fill(slot, entry);
    });
  }

  private addSlot(): Node {
    const slot = instantiate(this.nd_showArea.children[0]!);
    this.nd_showArea.addChild(slot);
    return slot;
  }

  private fill(slot: Node, entry: GameEntry): void {
    void showGamePicture(slot.getChildByName('nd_img'), entry, this.retainer);
    onTap(slot, () => jumpToGame(entry), this);
  }
}

apc.defineVar('OtherPlayDialog', OtherPlayDialog);
