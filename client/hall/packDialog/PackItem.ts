import { bind, Label, Node } from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import type { PackEntry } from './packEntry.ts';

const PICTURE = 70;

/** A cell of the backpack. An entry without an id is an empty cell. */
export class PackItem extends XComponent {
  @bind(Node) sp_icon!: Node;
  @bind(Label) lbl_num!: Label;
  @bind(Node) nd_chosen!: Node;
  index = 0;
  private entry: PackEntry | null = null;
  private select: ((index: number) => void) | null = null;

  override onLoad(): void {
    super.onLoad();
    NodeTool.onTouchEnd(this.node, this.onTap, this);
  }

  init(index: number, entry: PackEntry, select: (index: number) => void, selected: number): void {
    const isSame = this.entry?.id === entry.id && this.entry.type === entry.type;
    Object.assign(this, { index, entry, select });
    this.lbl_num.string = entry.id === 0 ? '' : `x${calcValueZh(entry.num)}`;
    this.markSelected(selected);
    if (isSame) return;
    const picture =
      entry.id === 0 ? Promise.resolve(null) : ModLoadAsset.loadGather(entry.type, entry.url, this.retainer);
    void showPicture(this.sp_icon, picture, PICTURE);
  }

  markSelected(selected: number): void {
    this.nd_chosen.active = this.index === selected && this.entry?.id !== 0;
  }

  private onTap(): void {
    if (!this.entry || this.entry.id === 0) return;
    playClickAudio();
    this.select?.(this.index);
  }
}
