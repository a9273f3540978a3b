// The farm's tasks on three pages: main line, daily and weekly.

import { bind, instantiate, Node, type Prefab, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { nextFrame } from '#client/framework/shared/utils/waiting.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { ChannelType } from '../../framework/sdk/base/enums/type.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { ActType, ManorTaskType } from '../core/task/ManorTask.ts';

/** `init` is called each time the page is shown. */
export interface TaskPage {
  init(tab: number): void;
}
const TYPES: readonly (readonly ManorTaskType[])[] = [
  [ManorTaskType.Main],
  [ManorTaskType.Daily, ManorTaskType.Branch],
  [ManorTaskType.Week],
];
const CHESTS = [null, ActType.Day, ActType.Week] as const;
const { MainPanel, DailyPanel } = R['manor-otherPre'].view_task.view.task_dialog.ui;
const PAGES: readonly AssetRoute<Prefab>[] = [MainPanel, DailyPanel, DailyPanel];

export class TaskDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_task.view.task_dialog.TaskDialog;

  declare extra: { selectIndex?: number } | null;

  @bind(Node) btn_close!: Node;
  @bind(Node) nd_content!: Node;
  @bind(Node) nd_select!: Node;
  readonly pageMap = new Map<number, Node>();
  curId = -1;

  private get tabs(): readonly Node[] {
    return this.nd_select.children;
  }

  private get firstTab(): number {
    return this.extra?.selectIndex ?? this.firstWaiting();
  }

  /** Load the first page in advance, so that the dialog doesn't open empty. */
  override async onAsync(): Promise<void> {
    await this.retainer.load(PAGES[this.firstTab]!);
  }

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_task_exposure);
    onTap(this.btn_close, this.uiClose, this);
    this.retainer.on('ON_GAME_SHOW', () => void farm.player?.tasks?.commandTasks());
  }

  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    this.echo(() => this.tabs.forEach((tab, i) => this.mark(tab, i)));
    const { firstTab } = this;
    this.tabs[firstTab]!.getComponent(Toggle)!.isChecked = true;
    this.select(firstTab);
  }

  uiClose(): void {
    this.onClickClose();
  }

  /** Called by the toggle group. */
  onTab(_toggle: unknown, index: string): void {
    this.select(Number(index));
  }

  // ---- red points

  private hasFlowers(tab: number): boolean {
    const { daily = false, week = false } = farm.player?.tasks?.flowerRewardTips ?? {};
    const isOffered = game.PFID === ChannelType.Ksong && SwitchControl.isHaveFlower;
    return isOffered && [false, daily, week][tab]!;
  }

  private isWaiting(tab: number): boolean {
    return farm.player!.tasks!.countReady(TYPES[tab], [CHESTS[tab]!]) > 0;
  }

  private mark(tab: Node, index: number): void {
    const hasFlowers = this.hasFlowers(index);
    NodeTool.setActivity(tab.getChildByName('icon_point'), !hasFlowers && this.isWaiting(index));
    NodeTool.setActivity(tab.getChildByName('red_tips_flowers'), hasFlowers);
  }

  private firstWaiting(): number {
    return Math.max(
      0,
      PAGES.findIndex((_, tab) => this.isWaiting(tab) || this.hasFlowers(tab)),
    );
  }

  // ---- pages

  private select(index: number): void {
    if (index === this.curId) return;
    const last = this.pageMap.get(this.curId);
    if (last) last.active = false;
    this.curId = index;
    void this.showPage(index);
  }

  private async showPage(index: number): Promise<void> {
    let page = this.pageMap.get(index);
    if (!page) {
      const { value: prefab } = await this.retainer.load(PAGES[index]!);
      if (!prefab || !this.isValid || this.pageMap.has(index)) return;
      page = instantiate(prefab);
      this.pageMap.set(index, page);
      page.active = false;
      this.nd_content.addChild(page);
      // Filling the page takes another frame.
      await nextFrame();
      if (!this.isValid) return;
    }
    page.active = index === this.curId;
    if (page.active) (page.components.find((part) => 'init' in part) as unknown as TaskPage).init(index);
  }
}

skipManager.registerForUILayer(SkipID.TaskDialog, TaskDialog);
