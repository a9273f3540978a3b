import { bind, EditBox, Label, type Node, Node as NodeType } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { matchTitleLevelBg } from '#client/src/common/mod/functions/rooms.ts';
import { titleName } from '#client/src/common/mod/labels.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { ask } from '#client/src/net/ask.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { TitleRulesData } from './TileRulesData.ts';
import { TitleQueryListItem } from './TitleQueryListItem.ts';

const log = logger('lobby');

declare global {
  interface ApcMembers {
    TitleQuery: typeof TitleQuery;
  }
}

/** How far the dialog moves up for the keyboard. */
const LIFTED = 190;

/** Shows which title follows in the next season from a chosen one. */
export class TitleQuery extends XComponent {
  @bind(NodeType) nd_titleBg!: Node;
  @bind(NodeType) nd_titleNameInBg!: Node;
  @bind(Label) nd_titleName!: Label;
  @bind(List) nd_titleList!: List;
  @bind(NodeType) nd_mask!: Node;
  @bind(NodeType) btn_dropDown!: Node;
  @bind(NodeType) btn_query!: Node;
  @bind(EditBox) comp_editBox!: EditBox;
  @bind(Label) ltxt_nextInfo!: Label;
  private level = 0;
  private background = -1;
  private imprints = 0;
  private root: Node | null = null;

  override onLoad(): void {
    const { width, height } = view.canvas_size_in_game;
    this.nd_mask.setSize(width, height);
    NodeTool.onTouchEnd(this.nd_mask, () => this.showList(false), this);
    onTap(this.btn_dropDown, this.onDropDown, this);
    onTap(this.btn_query, () => this.query(), this);
    this.comp_editBox.node.on('editing-did-began', this.onEditBegan, this);
    this.comp_editBox.node.on('editing-did-ended', this.onEditEnded, this);
    this.showList(false);
  }

  override start(): void {
    const middle = this.nd_mask.parent!.toLocal(NodeTool.getCanvas()!.toWorld());
    this.nd_mask.setPosition(middle.x, middle.y);
  }

  override onDisable(): void {
    this.lift(0);
  }

  /** Resets to the player's own title. `root` moves up for the keyboard. */
  init(root: Node | null): void {
    const { titleLevel, titlePrint } = user;
    this.level = 0;
    this.choose(0);
    this.choose(titleLevel);
    this.imprints = titlePrint;
    this.comp_editBox.placeholder = '';
    this.comp_editBox.string = String(titlePrint);
    this.root = root;
  }

  // ---- the title

  private onDropDown(): void {
    this.showList(true);
    this.nd_titleList.numItems = titleName.length;
  }

  private showList(isShown: boolean): void {
    this.nd_titleList.node.active = this.nd_mask.active = isShown;
  }

  onTitleRender(row: Node, index: number): void {
    NodeTool.setLabel(row.getChildByName('label'), titleName[index]!);
    const item = row.getComponent(TitleQueryListItem)!;
    item.index = index;
    item.callback = () => {
      this.choose(index + 1);
      this.showList(false);
    };
  }

  private choose(level: number): void {
    if (level <= 0) {
      this.background = -1;
      NodeTool.setSpriteFrame(this.nd_titleBg, null);
      NodeTool.setSpriteFrame(this.nd_titleNameInBg, null);
      this.nd_titleName.string = this.ltxt_nextInfo.string = '';
    } else if (level !== this.level) {
      this.level = level;
      this.nd_titleName.string = titleName[level - 1] ?? '';
      void this.drawStage(matchTitleLevelBg(level));
      void this.drawName(level);
    }
  }

  private async drawStage(background: number): Promise<void> {
    if (background === this.background) return;
    this.background = background;
    const picture = await ModLoadAsset.getTitleStage(background, this.retainer);
    if (this.isValid && this.background === background) NodeTool.setSpriteFrame(this.nd_titleBg, picture);
  }

  private async drawName(level: number): Promise<void> {
    const picture = await ModLoadAsset.getTitleName(level, this.retainer);
    if (this.isValid && this.level === level) NodeTool.setSpriteFrame(this.nd_titleNameInBg, picture);
  }

  // ---- the imprints

  private lift(y: number): void {
    if (this.root?.isValid) this.root.y = y;
  }

  private onEditBegan(): void {
    this.comp_editBox.placeholder = '';
    this.lift(LIFTED);
  }

  private onEditEnded(): void {
    const typed = this.comp_editBox.string;
    const text = typed.length > 1 ? typed.replace(/^0+/, '') : typed;
    const isNumber = /^\d+$/.test(text);
    if (!isNumber && text !== '') log.info('您输入的不是正确数字');
    this.imprints = isNumber ? Number(text) : 0;
    this.comp_editBox.string = isNumber ? text : '';
    this.lift(0);
  }

  private async query(): Promise<void> {
    if (this.level === 0) {
      toast.show('请选择要查询的头衔');
      return;
    }
    const { code, data } = await TitleRulesData.getSesaonInfo([this.level, this.imprints]);
    const next = code === SUCCESS && (await ask(this, Promise.resolve(data)));
    if (!next) return;
    const [level = 0, imprints = 0] = next.title;
    this.ltxt_nextInfo.string = `${titleName[level - 1] ?? ''}-印记${imprints}`;
  }
}

apc.defineVar('TitleQuery', TitleQuery);
