import { instantiate, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { res } from '#client/framework/res/res-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { ChatKind } from '#protocol/numbers.ts';
import { roomClassics } from '../core/RoomClassics.ts';
import { ChatExpreAni } from './ChatExpreAni.ts';

/** Preloading waits until the table itself has loaded. */
const PRELOAD_DELAY_SECONDS = 5;

/** The expression dolls of all seats. */
export class RoomChatExpression extends XComponent {
  pre_expression: Prefab | null = null;
  /** By view seat. */
  comp_chatExp: ChatExpreAni[] = [];

  override start(): void {
    this.scheduleOnce(
      () => void res.preloadDir(R['room-coreAssets'].intoDir('texture/expression')),
      PRELOAD_DELAY_SECONDS,
    );
  }

  insInit(seats: number): void {
    for (let seat = 0; seat < seats; seat++) {
      const node = instantiate(this.pre_expression!);
      const { x, y } = roomClassics.helper.playerFlow.getChatExpressionPos(seat);
      node.setPosition(x, y);
      this.node.addChild(node);
      const doll = node.getComponent(ChatExpreAni)!;
      doll.seatIndex = seat;
      this.comp_chatExp.push(doll);
    }
  }

  /** Shows the latest chat message if it is an expression. */
  playAni(): void {
    const seat = rData.getIndexByUid(rData.chatinfo.srcUid);
    const line = rData.chatinfo.playerChatArr[seat]?.msgbox[0];
    if (line && line.type > ChatKind.Expression) void this.comp_chatExp[seat]?.play(line.index, line.type);
  }
}
