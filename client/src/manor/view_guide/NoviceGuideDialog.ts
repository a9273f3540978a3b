// Leads the player through the steps of a guide with a pointing hand. A step points at a button or at something on the map.
// A tap there triggers the button, and the next step starts when its own target is visible. A guide never blocks the player:
// if its target does not appear, it ends.

import { bind, Label, Mask, Node, type Rect, stopTweens, tween, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { view } from '#client/framework/view/View.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { HandNovice } from '../../common/visual/HandNovice.ts';
import { Force, HandAction } from '../../generated/GuidConfigTable/GuidConfigType.ts';
import { type Animal, AnimalState, manorFarm } from '../core/animal/ManorFarm.ts';
import { manorFeedMill } from '../core/factory/ManorFeedMill.ts';
import type { GuideLaunch, GuideStep } from '../core/guide/ManorNoviceHelper.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { type Focus, focusOf } from './focus.ts';
import { expectLesson } from './NoviceVideoGuideDialog.ts';

declare global {
  interface Doors {
    NoviceGuideDialog?: typeof NoviceGuideDialog;
  }
}

const Z_ORDER = 700;
const DEFAULT_CIRCLE_SIZE = 142;
/** Distance between the hole and its frame. */
const FRAME = 15;
/** Widths of the butler's text: 13 or 14 characters, chosen so that no word is broken. */
const WORDS = { besideFilm: 300, alone: 326 } as const;
const GAP = 16;
/** Length of the hand. */
const HAND_LENGTH = 104;
const ITSELF = 9999;
const ON_MAP = -1;
/** How long a step waits for its target, and the delay before it starts to look. */
const TARGET_TIMEOUT_SECONDS = 3;
const STEP_DELAY_SECONDS = 0.15;
/** Longer delays for targets that slide in. */
const STEP_DELAYS: Readonly<Record<string, number>> = { 确定建造按钮: 0.65, 饲料厂: 0.5 };
/** How often a step is repeated if its tap had no effect. */
const MAX_RETRIES = 2;
const PAN_SECONDS = 0.3;
/** Height of the money bar, which the butler must not cover. */
const MONEY_BAR_HEIGHT = 64;
const DARK_OPACITY = 173;

/** Finds the first descendant with the path's first name, then follows the rest of the path. */
function nodeAt(root: Node | null, path: string): Node | null {
  const [first, ...rest] = path.split('/');
  let at = root && below(root, first!);
  for (const name of rest) at = at?.getChildByName(name) ?? null;
  return at;
}

function below(node: Node, name: string): Node | null {
  const child = node.getChildByName(name);
  if (child) return child;
  for (const each of node.children) {
    const found = below(each, name);
    if (found) return found;
  }
  return null;
}

/** Clips a range to a room centred on 0. Returns its middle and size. */
function within(room: number, middle: number, size: number): [middle: number, size: number] {
  const from = Math.max(middle - size / 2, -room / 2);
  const to = Math.min(middle + size / 2, room / 2);
  return [(from + to) / 2, to - from];
}

function animalsOf(focus: Focus | null): readonly Animal[] {
  const { mMin: posX = 0, nMin: posY = 0 } = focus?.rect ?? {};
  return manorFarm.get({ posX, posY });
}
const hasAnimals = (focus: Focus | null): boolean => animalsOf(focus).length > 0;
const isFed = (focus: Focus | null): boolean => animalsOf(focus).some(({ state }) => state !== AnimalState.HUNGER);

const isMaking = (focus: Focus | null): boolean => {
  const { mMin: posX = 0, nMin: posY = 0 } = focus?.rect ?? {};
  return (manorFeedMill.get({ posX, posY })?.orders.length ?? 0) > 0;
};

/** Steps that are skipped when their condition is true: already done, or without effect. */
const DONE: Readonly<Record<string, (focus: Focus | null) => boolean>> = {
  购买动物: hasAnimals,
  喂饲料: isFed,
  工厂生产: isMaking,
  扩建: () => farm.map?.land.means === undefined,
};

/** If only gold bars can pay for the plot, points at their button instead. */
const pathOf = ({ guideDec, targetPath }: GuideStep): string =>
  guideDec === '扩建' && farm.map?.land.means === 'gold' ? 'nd_main/btn_payIncrease' : targetPath;

export class NoviceGuideDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_task.view.noviceGuide_dialog.NoviceGuideDialog;

  declare extra: GuideLaunch;
  override speicalZIndex = Z_ORDER;
  override needTween = false;
  override touchMask = false;

  /** Cuts the hole into the dark background. */
  @bind(Mask, 'nd_hole') hole!: Mask;
  /** Blocks taps outside the hole. */
  @bind(Node) nd_blackBg!: Node;
  @bind(Node) nd_square!: Node;
  @bind(Node) nd_round!: Node;
  @bind(Node) nd_target!: Node;
  @bind(HandNovice, 'nd_hand') hand!: HandNovice;
  @bind(Node) nd_guanjia!: Node;
  @bind(Label) lbl_guide!: Label;
  @bind(Node) nd_speech!: Node;
  @bind(Node) bg_guideBox!: Node;
  /** Shows the step as a video. */
  @bind(Node) btn_teach!: Node;
  @bind(Node) btn_skip!: Node;
  private focus: Focus | null = null;
  private stepInfo: GuideStep | null = null;
  private lastStep: GuideStep | null = null;
  private returns = 0;
  /** Seconds until the step looks for its target, and seconds that the target has been missing. */
  private pause = 0;
  private missing = 0;
  /** Current place of the target on the screen. */
  private place: Rect | null = null;
  /** Screen size for which the target was placed. */
  private screen = '';

  /** False if the guide's subject doesn't exist on the map at the moment. */
  static canShow(code: number): boolean {
    return focusOf(code) !== null;
  }

  private get steps(): readonly GuideStep[] {
    return this.extra.guideList;
  }

  override onInit(): void {
    const { tasks } = farm.player ?? {};
    if (tasks) tasks.guideOPen = true;
    this.hideAll();
    NodeTool.onTouchEnd(this.nd_target, this.tapped, this);
    // When a finger drags or paints, its touch leaves the target and is cancelled.
    NodeTool.onTouchCancel(this.nd_target, this.tapped, this);
    onTap(this.btn_skip, this.end, this);
    const teach = (): void =>
      void skipManager.skip(SkipID.NoviceVideoGuideDialog, { videoID: this.stepInfo?.videoId, isLoop: true });
    onTap(this.btn_teach, teach, this);
    for (const { videoId } of this.steps) expectLesson(videoId);
  }

  override async onOpen(): Promise<void> {
    const [first] = this.steps;
    const focus = first && focusOf(first.parameter);
    const { isOnce, guideCode } = this.extra;
    const isSeen = isOnce && farm.manor?.guideHelper.checkIsHaveOpenCode(guideCode);
    if (!first || focus === null || isSeen) {
      this.end();
      return;
    }
    // Only on the farm: in the lobby, this would close dialogs that have just opened.
    if (farm.scene) await farm.player?.exitAllMode();
    if (!this.isValid) return;
    this.focus = focus ?? null;
    if (focus) this.look(focus);
    this.begin(first);
  }

  override onClose(): void {
    const { tasks } = farm.player ?? {};
    if (tasks) tasks.guideOPen = false;
  }

  private look({ rect }: Focus): void {
    const { controller } = farm.map?.view?.camera ?? {};
    controller?.scaleByIso(1, rect.center, 0);
    controller?.moveToByIso(rect.center, PAN_SECONDS);
  }

  // ---- steps

  private begin(step: GuideStep): void {
    this.hideAll();
    this.stepInfo = step;
    this.missing = 0;
    this.pause = STEP_DELAYS[step.targetName] ?? STEP_DELAY_SECONDS;
    farm.manor?.guideHelper.cacheOpenCode(step.parameter);
  }

  private next(): void {
    const step = this.stepInfo!;
    const next = this.steps.find(({ id }) => id === step.nextStep);
    this.lastStep = step;
    if (next) this.begin(next);
    else this.end();
  }

  private end(): void {
    this.stepInfo = null;
    this.ui_director?.close(this);
  }

  /** Repeats the last step if its tap had no effect; otherwise ends the guide. */
  private giveUp(): void {
    const { lastStep } = this;
    if (lastStep && this.returns++ < MAX_RETRIES && this.find(lastStep)) this.begin(lastStep);
    else this.end();
  }

  private tapped(): void {
    const step = this.stepInfo;
    if (!step || !this.place || this.isSwipe(step)) return;
    if (step.targetId === ON_MAP) this.tapMap();
    this.next();
  }

  /** A drag step ends when its target has disappeared, not with a tap. */
  private isSwipe({ handActionType, targetId }: GuideStep): boolean {
    return handActionType === (HandAction.Swipe as number) && targetId !== ON_MAP;
  }

  private tapMap(): void {
    playClickAudio();
    const { item, plot } = this.focus ?? {};
    const view = item?.viewRoot;
    if (view) view.input?.selectByBuilding(view);
    else if (plot !== undefined) void skipManager.skip(SkipID.LandExpandDialog, { id: plot });
  }

  // ---- the target

  override update(dt: number): void {
    const step = this.stepInfo;
    if (!step) return;
    this.pause -= dt;
    // Other dialogs come first.
    if (this.isCovered(step)) {
      this.hideAll();
      this.nd_bgMask!.swallowTouches = false;
      return;
    }
    if (this.pause > 0) return;
    if (DONE[step.guideDec]?.(this.focus)) {
      this.next();
      return;
    }
    const place = this.find(step);
    if (place) this.point(step, place);
    else if (this.place && this.isSwipe(step)) this.next();
    else if (waits.defaultData.count > 0) this.hideAll();
    // The player has closed the target, so end an optional guide.
    else if (this.place && step.force === (Force.None as number)) this.end();
    else if ((this.missing += dt) > TARGET_TIMEOUT_SECONDS) this.giveUp();
    else if (this.place) this.hideAll();
  }

  private isCovered({ targetRootName }: GuideStep): boolean {
    return ui.getDialogs().some(({ node }) => node !== this.node && node.active && node.name !== targetRootName);
  }

  /** The target's place on the screen, or null if it isn't visible. */
  private find(step: GuideStep): Rect | null {
    if (step.targetId === ON_MAP) return this.placeOnMap();
    const root = ui.stage.getChildByName(step.targetRootName);
    // A new dialog is transparent until it is filled.
    if (root?.getChildByName('nd_main')?.opacity === 0) return null;
    const holder = nodeAt(root, pathOf(step));
    const target = step.targetId === ITSELF ? holder : holder?.children[step.targetId];
    const place = target?.activeInHierarchy ? target.getBoundingBoxToWorld() : null;
    // Ignore targets that have slid off the screen.
    return place && place.y + place.height > 0 ? place : null;
  }

  private placeOnMap(): Rect | null {
    const { camera } = farm.map?.view ?? {};
    if (!camera || !this.focus) return null;
    const { rect } = this.focus;
    const { x, y } = camera.convertIsoToScreenSpace(rect.center);
    const size = Math.max(DEFAULT_CIRCLE_SIZE, 104 * rect.width * camera.scale);
    return { x: x - size / 2, y: y - size / 2, width: size, height: size };
  }

  // ---- drawing

  private hideAll(): void {
    this.place = null;
    for (const node of [this.hole.node, this.nd_square, this.nd_round, this.nd_target, this.nd_guanjia, this.hand.node])
      node.active = false;
    if (this.nd_bgMask) this.nd_bgMask.swallowTouches = true;
  }

  private point(step: GuideStep, place: Rect): void {
    const { place: last, nd_main: main } = this;
    const isSame = (['x', 'y', 'width', 'height'] as const).every(
      (key) => Math.abs((last?.[key] ?? NaN) - place[key]) < 1,
    );
    const screen = `${main!.width} ${main!.height}`;
    if (isSame && screen === this.screen) return;
    this.place = place;
    this.screen = screen;
    this.missing = 0;
    const middle = this.nd_main!.toLocal({ x: place.x + place.width / 2, y: place.y + place.height / 2 });
    const isRound = step.cheekType !== 1;
    const round = step.cheekRadius > 0 ? step.cheekRadius : DEFAULT_CIRCLE_SIZE;
    const [least, lowest] = isRound ? [round, round] : [step.cheekWidth, step.cheekHeight];
    // A target that is larger than the table's hole gets a hole of its own size.
    const fits = isRound || (place.width <= least && place.height <= lowest);
    const width = fits ? Math.max(place.width, least) : place.width;
    const height = fits ? Math.max(place.height, lowest) : place.height;
    const isFree = step.force === (Force.None as number);
    const frame = isRound ? this.nd_round : this.nd_square;
    const [x, w] = isRound ? [middle.x, width] : within(main!.width - FRAME * 2, middle.x, width);
    const [y, h] = isRound ? [middle.y, height] : within(main!.height - FRAME * 2, middle.y, height);
    this.hole.shape = isRound ? 'ellipse' : 'rect';
    for (const [node, margin] of [
      [this.hole.node, 0],
      [frame, FRAME],
    ] as const) {
      node.active = !isFree;
      node.setPosition(x, y);
      node.setSize(w + margin, h + margin);
    }
    this.nd_blackBg.opacity = step.greyMatte === 1 ? DARK_OPACITY : 0;
    this.nd_bgMask!.swallowTouches = false;
    this.nd_target.active = true;
    this.nd_target.setPosition(middle.x, middle.y);
    this.nd_target.setSize(place.width, place.height);
    // On the map the guide performs the tap itself, so that it always hits the target.
    this.nd_target.swallowTouches = step.targetId === ON_MAP && !isFree;
    const way = this.wayOf(step, middle);
    // At the lower edge of the screen, the hand points from above.
    const isLow = way.length === 1 && middle.y - HAND_LENGTH < -this.nd_main!.height / 2;
    this.speak(
      step,
      step.sliderPos.length > 0 ? way[0]! : way.at(-1)!,
      isLow ? Math.max(height, 2 * HAND_LENGTH) : height,
    );
    this.hand.node.angle = isLow ? 180 : 0;
    this.moveHand(way);
  }

  private speak(step: GuideStep, { x, y }: Vec2, height: number): void {
    const { explainTxt, videoId, sliderPos, targetId } = step;
    const { nd_guanjia: butler, nd_main: main } = this;
    const isFilmed = videoId > 0;
    this.lbl_guide.node.width = isFilmed ? WORDS.besideFilm : WORDS.alone;
    this.lbl_guide.string = explainTxt;
    butler.active = true;
    this.btn_teach.active = isFilmed;
    this.nd_speech.layout!.updateLayout();
    butler.width = this.bg_guideBox.width = this.nd_speech.width;
    // Keep clear of the safe area's insets (notch).
    const { left, right } = view.insets;
    const edge = main!.width / 2 - butler.width / 2 - GAP;
    const away = height / 2 + butler.height / 2 + GAP * 2;
    const room = (main!.height - butler.height) / 2;
    const [above, below] = [y + away, y - away];
    // Next to a target as large as the screen, place the butler at the upper edge.
    const place = above < room - MONEY_BAR_HEIGHT ? above : below > -room ? below : Math.min(above, room - GAP);
    // For a drag inside a screen, keep the area between start and end visible.
    const isInside = sliderPos.length > 0 && targetId !== ON_MAP;
    butler.setPosition(Math.max(left - edge, Math.min(edge - right, x)), isInside ? GAP - room : place);
  }

  /** The points of the hand: one for a tap, start and end for a swipe. */
  private wayOf({ handActionType, sliderPos }: GuideStep, { x, y }: Vec2): readonly Vec2[] {
    if (handActionType !== (HandAction.Swipe as number)) return [{ x, y }];
    if (sliderPos.length > 0) return sliderPos.map(([dx, dy]) => ({ x: x + dx, y: y + dy }));
    const place = this.placeOnMap();
    if (!place) return [{ x, y }];
    return [{ x, y }, this.nd_main!.toLocal({ x: place.x + place.width / 2, y: place.y + place.height / 2 })];
  }

  private moveHand([from, to]: readonly Vec2[]): void {
    const { node } = this.hand;
    stopTweens(node);
    node.active = true;
    node.setPosition(from!.x, from!.y);
    this.hand.enabled = !to;
    if (to) tween(node).set(from!).to(1, to).delay(0.5).repeatForever().start();
  }
}

apc.defineVar('NoviceGuideDialog', NoviceGuideDialog);
skipManager.registerForUILayer(SkipID.NoviceGuideDialog, NoviceGuideDialog);
