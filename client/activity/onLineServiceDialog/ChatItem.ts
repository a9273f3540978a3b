import { bind, Label, Node, SpriteFrame, type Texture } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { timestamp2TimeHM } from '#client/framework/shared/utils/times.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { ServiceMessage } from '#client/src/common/lineService/OnLineService.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';

const LINE = 19;
const SHORTEST = 80;
/** Margin around the text, and below the bubble. */
const MARGIN = { x: 44, y: 30 };
const BELOW = 43;
/** X of the face and of the bubble's edge, from the middle. */
const FACE_X = 410;
const EDGE_X = 355;
const SERVICE = 1;

const PLAYER_FILL = 0xd8f3d0;
const SERVICE_FILL = 0xffffff;

/** A message of the chat: the player's at the right, the customer service's at the left. */
export class ChatItem extends XComponent {
  @bind(Node) avator_user!: Node;
  @bind(Node) avator_service!: Node;
  @bind(Node) chatBg!: Node;
  @bind(Label) richText!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Node) sp_face!: Node;

  private shown: ServiceMessage | null = null;

  updateInfo(message: ServiceMessage): void {
    this.shown = message;
    const isOwn = message.system < SERVICE;
    const isPicture = isOwn && Boolean(message.face);
    const side = isOwn ? 1 : -1;
    const anchorX = isOwn ? 1 : 0;
    this.avator_user.active = isOwn;
    this.avator_service.active = !isOwn;
    this.avator_user.x = this.avator_service.x = side * FACE_X;
    if (isOwn) void showFace(this.avator_user, this.retainer, user.uface);
    this.sp_face.active = isPicture;
    this.chatBg.active = !isPicture;
    this.richText.string = this.updateHight(message.con);
    const { width, height } = this.richText.node;
    this.chatBg.setSize(width + MARGIN.x, height + MARGIN.y);
    this.chatBg.color = isOwn ? PLAYER_FILL : SERVICE_FILL;
    this.chatBg.setAnchor(anchorX, 1);
    this.chatBg.x = side * EDGE_X;
    this.richText.node.setPosition(-side * (this.chatBg.width / 2), -this.chatBg.height / 2 + 1);
    this.lbl_time.string = timestamp2TimeHM(message.time * 1000);
    this.lbl_time.node.anchorX = anchorX;
    this.lbl_time.node.x = side * (EDGE_X - 5);
    const content = isPicture ? this.sp_face : this.chatBg;
    this.sp_face.x = side * EDGE_X;
    this.place(content.height);
    if (isPicture) void this.showPicture(message);
  }

  /** Places the parts from the row's upper edge down. */
  private place(height: number): void {
    this.lbl_time.node.y = this.chatBg.y - height - 14;
    this.node.height = Math.max(SHORTEST, height + BELOW);
  }

  private async showPicture(message: ServiceMessage): Promise<void> {
    NodeTool.setSpriteFrame(this.sp_face, null);
    const { value } = await this.retainer.loadRemote<Texture>({ url: message.face!, ext: '.png' }, { retry: 2 });
    if (value && this.isValid && this.shown === message) NodeTool.setSpriteFrame(this.sp_face, new SpriteFrame(value));
  }

  /** Breaks the text into lines of `length` characters, without punctuation at the start of a line. */
  updateHight(text: string, length = LINE): string {
    const ends = '，。、；：！？”）》…～';
    return text.replace(new RegExp(`[^]{${length}}[${ends}]*(?=[^${ends}])`, 'gu'), '$&\n');
  }
}
