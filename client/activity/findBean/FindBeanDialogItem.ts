import { bind, Label, Node, Sprite, tween } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { GoodKind } from '#protocol/numbers.ts';

const BEANS = 1;
/** Pictures of a few beans and of a chest. */
const SIZES = ['03', '05'] as const;
const BLINK_SECONDS = 0.15;

/** One way to win beans back. */
export class FindBeanDialogItem extends XComponent {
  @bind(Node) btn_fun!: Node;
  @bind(Node) nd_bubble!: Node;
  @bind(Node) nd_light!: Node;
  @bind(Sprite) sp_propIcon!: Sprite;
  @bind(Label) ltxt_beanCount!: Label;
  @bind(Node) nd_diamond!: Node;

  override onLoad(): void {
    this.nd_diamond.active = isThisPfid([ChannelType.Xiaomi]);
  }

  onBtnEvent(callback: () => unknown): void {
    onTap(this.btn_fun, callback, this);
  }

  setBtntxt(text: string): void {
    NodeTool.setLabelForChild(this.btn_fun, text);
  }

  setBeanCount(text: string): void {
    this.ltxt_beanCount.string = text;
    this.ltxt_beanCount.fontSize = 30;
  }

  setPropIcon(kind: 0 | 1): void {
    const name = ConfigMgr.getConfigInfo(GoodKind.Item, BEANS).url.replace(/\d/g, '') + SIZES[kind];
    void ModLoadAsset.getCommonPorp(name, this.retainer).then((picture) => {
      if (picture && this.isValid) this.sp_propIcon.spriteFrame = picture;
    });
  }

  crlBubble(isShown: boolean): void {
    this.nd_bubble.active = isShown;
  }

  playLightAni(): void {
    this.nd_light.active = true;
    const blink = tween(this.nd_light).to(BLINK_SECONDS, { opacity: 90 }).to(BLINK_SECONDS, { opacity: 255 });
    tween(this.nd_light).repeatForever(blink).start();
  }
}
