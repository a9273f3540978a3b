import { bind, Node, Toggle } from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';
import { ChatExpressionPage } from './ChatExpressionPage.ts';
import { ChatMsgItem } from './ChatMsgItem.ts';
import { roomChatDataCfg } from './ChatTextConfig.ts';
import { coverScreen } from './coverScreen.ts';
import { PushToTalk } from './PushToTalk.ts';

enum Tab {
  Phrases = 1,
  Expressions = 2,
}

/** Space below the phrases, without and with the button for voice messages. */
const FOOT = { alone: 16, withButton: 94 };

/** Chat panel of the table: phrases, expressions and voice messages. */
export class ChatPanel extends XComponent {
  @bind(List) scrollView!: List;
  @bind(Node) panel_mask_node!: Node;
  @bind(Toggle, 'tab0') btn_voice!: Toggle;
  @bind(Toggle, 'tab1') btn_expre!: Toggle;
  @bind(Node) nd_tipsBubble!: Node;
  @bind(Node) nd_hint!: Node;
  @bind(Node) btn_iknow!: Node;
  @bind(ChatExpressionPage) comp_expressionPage!: ChatExpressionPage;

  @bind(PushToTalk) nd_talkArea!: PushToTalk;

  curTaskType = Tab.Phrases;
  _cfg = roomChatDataCfg.getCfg();

  override onLoad(): void {
    super.onLoad();
    this.coverScreen();
    this.retainer.on(view.adapter.event.ON_RESIZED, this.coverScreen, this);
    this.retainer.on('UPDATE_CHATINFO', this.showPhrases, this);
    this.retainer.on('CHAT_EXPRESSION_CLOSE', this.hide, this);
    NodeTool.onTouchEnd(this.panel_mask_node, this.hide, this);
    onTap(this.btn_iknow, this.onKnown, this);
    const mask = this.nd_tipsBubble.getChildByName('mask')!;
    for (const node of [mask, this.nd_hint]) NodeTool.onTouchEnd(node, this.onKnown, this);
    // A tap beside the hint closes it and still reaches what lies below.
    mask.swallowTouches = false;
  }

  override start(): void {
    this.nd_tipsBubble.active = cloudMgr.setting.chatTips === 0;
    this.showPhrases();
    this.comp_expressionPage.init();
    this.showTab();
  }

  /** Stretches the masks over the screen, so that they catch taps beside the panel. */
  private coverScreen(): void {
    coverScreen(this.panel_mask_node);
    coverScreen(this.nd_tipsBubble.getChildByName('mask')!);
  }

  private showPhrases(): void {
    this._cfg = roomChatDataCfg.getCfg();
    this.scrollView.numItems = this._cfg.length;
  }

  onRow(row: Node, index: number): void {
    row.getComponent(ChatMsgItem)!.show(this._cfg[index]!.text, index);
  }

  onTab(_tab: Toggle, index: string): void {
    playClickAudio();
    this.curTaskType = Number(index) + 1;
    this.showTab();
  }

  private showTab(): void {
    const isPhrases = this.curTaskType === Tab.Phrases;
    const mayTalk = isPhrases && PushToTalk.isOffered;
    this.nd_talkArea.node.active = mayTalk;
    this.scrollView.node.widget!.bottom = mayTalk ? FOOT.withButton : FOOT.alone;
    this.scrollView.node.active = isPhrases;
    if (isPhrases) this.comp_expressionPage.hide();
    else this.comp_expressionPage.show();
  }

  private hide(): void {
    this.nd_talkArea.cancel();
    this.node.active = false;
  }

  /** Closes the hint for good. */
  private onKnown(): void {
    if (cloudMgr.setting.chatTips !== 1) {
      cloudMgr.setting.chatTips = 1;
      void cloudMgr.updateCloud('chatTips', 1);
    }
    this.nd_tipsBubble.active = false;
  }
}
