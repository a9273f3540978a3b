import { bind, Label, Node } from '#engine';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { ChatKind } from '#protocol/numbers.ts';
import { rData } from '../tableinfo/RData.ts';

const MARGIN = 26;

/** Phrase in the chat panel. A tap sends it. */
export class ChatMsgItem extends XComponent {
  @bind(Label) msgtitle_label!: Label;
  @bind(Node) lock!: Node;

  text = '';
  index = 0;

  /** A phrase with a "[" belongs to a hero that no player has yet. */
  get isLock(): boolean {
    return this.text.includes('[');
  }

  override onLoad(): void {
    super.onLoad();
    onTap(this.node, this.onClick, this);
  }

  show(text: string, index: number): void {
    Object.assign(this, { text, index });
    this.lock.active = this.isLock;
    this.msgtitle_label.string = this.isLock ? '暂未解锁！' : text;
    this.node.height = this.msgtitle_label.node.height + MARGIN;
  }

  private onClick(): void {
    if (this.isLock) return;
    const own = rData.getSelfUserInfo();
    if (rData.isCanChat && own) {
      const { text, index } = this;
      void socketSend.chat(rData.chatinfo.sendTpye.room, { type: ChatKind.Phrase, text, index }, own.uid);
      BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_room_function, tipStr: ['发出聊天'] });
      rData.letChat(false);
      events.emit('RECOVER_CHAT');
    }
    events.emit('HIDE_CHAT');
  }
}
